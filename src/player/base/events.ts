/**
 * The names of the events by which modules meet, on the bus and on the objects themselves.
 * Modules name them by group and key, never by their text.
 */
export const events = {
  actionlink: {
    EVENT: 'actionlink:event',
    VIEWED: 'actionlink:viewed',
  },
  app: {
    COMPLETE: 'app:complete',
    BRANDING_COLOR: 'app:brandingColor',
  },
  audioClip: {
    ENDED: 'audioClip:ended',
    TIME_UPDATE: 'audioClip:timeUpdate',
  },
  captions: {
    SHOW_BUTTON: 'captions:showbutton',
    HIDE_BUTTON: 'captions:hidebutton',
    ENABLED: 'captions:enabled',
    ENABLE: 'captions:enable',
    ADD: 'captions:add',
    REMOVE: 'captions:remove',
  },
  controlLayout: {
    CHANGED: 'controllayout:changed',
  },
  controlOptions: {
    CHANGED: 'controlOptions:changed',
  },
  course: {
    COMPLETED: 'course:completed',
    VIEWED: 'course:viewed',
    MANUALLY_COMPLETED: 'course:manuallyCompleted',
  },
  customlink: {
    EVENT: 'customlink:event',
  },
  data: {
    INITIALIZED: 'data:initialized',
    UPDATED: 'data:updated',
  },
  detection: {
    VISIBILITY_HIDDEN: 'detection:visibilityhidden',
    VISIBILITY_SHOWN: 'detection:visibilityshown',
    ORIENTATION_CHANGE: 'detection:orientationChange',
  },
  draw: {
    RESET: 'draw:reset',
    RESET_COMPLETE: 'draw:resetcomplete',
    EXIT: 'draw:exit',
  },
  interaction: {
    ANSWERED: 'interaction:answered',
    EVALUATED: 'interaction:evaluated',
    JUDGED: 'interaction:judged',
    VIEWED: 'interaction:viewed',
  },
  keyManager: {
    FRAME_CONTROL_KEY: 'keyManager:frameControlKey',
  },
  layer: {
    HIDDEN: 'hidden',
    HIDE_OTHER_LAYERS: 'hideOtherLayers',
    ACTIVATED: 'activated',
    TIMELINE_ACTIVATED: 'layer:timelineActivated',
    PAUSE_TIMELINE: 'layer:pauseTimeline',
    RESOLVED_OBJECT_VISIBILITY: 'layer:resolvedObjectVisibility',
    PLAYING: 'layer:playing',
  },
  layout: {
    CHANGED: 'layout:changed',
  },
  loader: {
    MUTE: 'loader:mute',
    UNMUTE: 'loader:unmute',
    HIDE: 'loader:hide',
    SHOW: 'loader:show',
    SILENCE: 'loader:silence',
    REMOVE_TITLE: 'loader:removeTitle',
    GAVE_UP: 'loader:gaveUp',
  },
  main: {
    PREPARE_AUDIO: 'main:prepareAudio',
  },
  media: {
    STARTED: 'media:started',
  },
  menuLinksListItem: {
    ITEM_SELECTED: 'menuLinksListItem:itemSelected',
    TOGGLE: 'menuLinksListItem:toggle',
  },
  mobile: {
    ENTER_THUMB_VIEW: 'mobileStartOverlay:enterThumbView',
    EXIT_THUMB_VIEW: 'mobileStartOverlay:exitThumbView',
    MENU_OPEN: 'uiMobile:menuOpen',
  },
  navcontrols: {
    CHANGED: 'navcontrols:changed',
  },
  player: {
    RESET: 'player:reset',
    CLOSING: 'player:closing',
    ERROR: 'player:error',
    MENU_OPTIONS: 'player:menuOptions',
    ENABLE_KEYBOARD_SHORTCUTS: 'player:enableKeyboardShortcuts',
    INITIALIZED: 'player:initialized',
  },
  popup: {
    SHOW: 'popup:show',
    HIDE: 'popup:hide',
    TOGGLE: 'popup:toggle',
  },
  presentation: {
    ENTER_FULLSCREEN: 'presentation:enterFullscreen',
    EXIT_FULLSCREEN: 'presentation:exitFullscreen',
    ON_OBJECT_EVENT: 'presentation:onobjectevent',
  },
  preview: {
    NOTIFY: 'preview:notify',
  },
  quiz: {
    COMPLETED: 'quiz:completed',
  },
  request: {
    START: 'start:requesting',
    NEXT_SLIDE: 'nextSlide:requesting',
    PREV_SLIDE: 'prevSlide:requesting',
    NEXT_DRAW_SLIDE: 'nextDrawSlide:requesting',
    PREV_HISTORY_GROUP: 'prevHistoryGroup:requesting',
  },
  resources: {
    LINK_CLICKED: 'resources:linkClicked',
  },
  resume: {
    SET_DATA: 'resume:setdata',
    RESET: 'resume:reset',
    APPLIED: 'resume:applied',
    COMPLETE: 'resume:complete',
  },
  scheme: {
    CHANGED: 'scheme:changed',
  },
  search: {
    START: 'search:start',
    CLEAR: 'search:clear',
    BLUR: 'search:blur',
    SHOW: 'search:show',
  },
  sidebar: {
    ACTIVE_TAB_SET: 'sidebar:activeTabSet',
    SHOW_SEARCH: 'sidebar:showSearch',
    HIDE_SEARCH: 'sidebar:hideSearch',
    RESIZING: 'sidebar:resizing',
    FORCE_OPEN: 'sidebar:forceOpen',
  },
  slide: {
    WILL_CHANGE: 'slide:willChange',
    CHANGE: 'change:slides',
    READY: 'slide:ready',
    STARTED: 'slide:started',
    VIEWED: 'slide:viewed',
    TRANSITION_STARTED: 'slide:transitionStarted',
    ON_TRANSITION_IN: 'slide:ontransitionin',
    CURRENT_TIMELINE: 'slide:currentTimeline',
    PAUSE_TIMELINE: 'slide:pauseTimeline',
    PLAY_TIMELINE: 'slide:playTimeline',
    HAS_MOUNTED: 'slide:hasMounted',
    HELD: 'slide:held',
    HAS_CHANGED: 'slide:hasChanged',
    ALL_TIMELINES_COMPLETE: 'slide:allTimelinesComplete',
  },
  slideWindow: {
    CLEAR_HISTORY: 'slideWindow:clearHistory',
  },
  slideContainer: {
    POSITIONED: 'slideContainer:positioned',
  },
  slideObject: {
    FOCUS: 'slideobject:focus',
  },
  status: {
    UPDATED: 'status:updated',
  },
  strings: {
    UPDATE_STRINGS: 'strings:updateStrings',
  },
  swipe: {
    CHANGED: 'swipe:changed',
  },
  timeline: {
    PLAYING: 'timeline:playing',
    PAUSED: 'timeline:paused',
    HELD: 'timeline:held',
    RESET: 'timeline:reset',
    TICK: 'timeline:tick',
    ENDED: 'timeline:ended',
    COMPLETE: 'timeline:complete',
    BEFORE_SEEK_UPDATE: 'timeline:beforeSeekUpdate',
    AFTER_SEEK_UPDATE: 'timeline:afterSeekUpdate',
    SEEK_START: 'timeline:seekStart',
    SEEK_END: 'timeline:seekEnd',
    CHANGED: 'timeline:changed',
    CURRENT_TIMELINE: 'timeline:currentTimeline',
  },
  timer: {
    SHOWN: 'timer:shown',
    HIDDEN: 'timer:hidden',
  },
  tincan: {
    STATEMENT: 'tincan:statement',
  },
  topbar: {
    CLOSED_SIDEBAR: 'topbar:closedSidebar',
    OPENED_SIDEBAR: 'topbar:openedSidebar',
  },
  topTabs: {
    OPEN_PANEL: 'topTabs:openPanel',
  },
  topTabsItem: {
    ACTIVATE: 'topTabsItem:activate',
    HIDE: 'topTabsItem:hide',
  },
  touchHelper: {
    TOUCH_START: 'touchHelper:touchStart',
  },
  tween: {
    UPDATE: 'tween:update',
  },
  variable: {
    CHANGED: 'variable:changed',
    REFRESH_VIEW: 'variable:refreshView',
  },
  video: {
    STATE_CHANGED: 'video:stateChanged',
  },
  volume: {
    CHANGED: 'volume:changed',
    TOGGLE: 'volume:toggle',
    CHANGE_CURRENT: 'change:currentVolume',
  },
  window: {
    CLOSING: 'window:closing',
    CLOSED: 'window:closed',
    CREATED: 'window:created',
    OPEN_EXTERNAL: 'externalWindow:open',
    MAIN_CREATED: 'mainWindow:created',
    MAIN_CHANGED: 'mainWindow:slideChanged',
    SCALE: 'window:scale',
    AFTER_SCALE: 'window:afterScale',
  },
  windowManager: {
    CREATED: 'windowManager:created',
  },
} as const;
