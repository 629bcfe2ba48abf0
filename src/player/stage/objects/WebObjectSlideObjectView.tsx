import type { ActionOf, TriggerRecord } from '../../../course-data/index.ts';
import { throwError } from '../../base/errorManager.ts';
import { events } from '../../base/events.ts';
import { PostMessaging } from '../../base/PostMessaging.ts';
import { pxify } from '../../base/utils.ts';
import { appState } from '../../course/appState.ts';
import { assetManager } from '../../media/assetManager.ts';
import { BaseView } from '../../view/BaseView.ts';
import * as dom from '../../view/dom/dom.ts';
import { keyManager } from '../../view/keyboard/keyManager.ts';
import { extendView } from '../../view/viewOverride.ts';
import type { InnardProps } from './innard.ts';

interface State {
  thumbVisible: boolean;
  /** Empty as long as the object does not show: what is hidden must not run. */
  url: string;
  /** After the page, Tab goes on to another object. */
  leadsOn: boolean;
}

/** A course player of its own, which talks to this one. */
const COURSE_PLAYER = 'TL13';
/** Milliseconds in which a course that has just been closed says its last words. */
const LAST_WORDS = 1000;

const report = throwError('WebObjectSlideObject');

/** A web page on a slide. When the page is a course, it keeps the learner's place with this object. */
export class WebObjectSlideObjectView extends BaseView<InnardProps, State> {
  static {
    extendView(this, {
      displayName: 'WebObjectSlideObject',
      template: markup,
      shortEvents: {
        model: {
          trueVisibilityChanged: 'toggleLoad',
          'action:trigger_webobject_client_event': 'onTriggerClientEvent',
        },
      },
    });
  }

  declare private postMessaging?: PostMessaging;
  declare private isConnected: boolean;
  declare private stopWatching: () => void;

  override getInitialState(): State {
    return { thumbVisible: true, url: '', leadsOn: false };
  }

  override willMount(): void {
    this.isConnected = false;
  }

  override didMount(): void {
    this.listenTo(appState, events.volume.CHANGE_CURRENT, this.sendVolume);
    // Firefox names the element that has the focus only afterwards.
    this.stopWatching = dom.on(window, 'blur', () => setTimeout(() => this.onWindowLeft()));
  }

  /** The frame is there now, and what it loads can't speak before this is over. */
  override didUpdate(_props: InnardProps, { url }: State): void {
    if (this.state.url !== url && this.state.url && this.checkIsTollis()) this.openChannel();
  }

  override willUnmount(): void {
    this.stopWatching();
    this.closeChannel();
  }

  checkIsTollis(): boolean {
    return this.props.model.get('objtype') === COURSE_PLAYER;
  }

  showThumb(): boolean {
    return this.props.model.get('loadtype') === 'onclick' && this.state.thumbVisible;
  }

  showContent(): void {
    this.setState({ thumbVisible: false });
  }

  getUrl(): string {
    const { model } = this.props;
    const query = this.checkIsTollis() ? `?wo=1&id=${encodeURIComponent(String(model.id))}` : '';
    return (model.get('html5Url') ?? '') + query;
  }

  toggleLoad(isShown: boolean): void {
    this.closeChannel();
    this.setState({ url: isShown ? this.getUrl() : '' });
  }

  /** Who opens the page by a key goes on in it. */
  override actionKeyCallback(): boolean {
    if (!this.showThumb()) return false;
    this.showContent();
    this.innardFocus();
    return true;
  }

  innardFocus(): void {
    if (this.showThumb()) {
      this.props.parent.el?.focus();
      return;
    }
    this.setState({ leadsOn: !keyManager.isAtEnd() });
    this.frame?.contentWindow?.focus();
  }

  /** A click into the page is heard there alone, and Tab must lead out of it again. */
  private onWindowLeft(): void {
    const { parent } = this.props;
    if (!this.isMounted || document.activeElement !== this.frame) return;
    keyManager.focusItem(parent, true);
    parent.setState({ tabFocused: true });
  }

  /** Tab has led out of the page. The browser knows nothing of the order on the slide. */
  onEdgeFocus(isBackwards: boolean): void {
    const { parent } = this.props;
    parent.setState({ tabFocused: false });
    keyManager.goOnFrom(parent, isBackwards);
  }

  onTriggerClientEvent({ eventName }: ActionOf<'trigger_webobject_client_event'>): void {
    this.tell('executeFilteredPlayerEvent', eventName, (reason) =>
      report('onTriggerClientEvent', 'Cannot trigger web object client event', reason),
    );
  }

  private get frame(): HTMLIFrameElement | undefined {
    return this.refs.frame as HTMLIFrameElement | undefined;
  }

  private openChannel(): void {
    const { model } = this.props;
    const remoteData = () => model.variables().get('_remotedata');
    const methods = {
      getResumeData: () => remoteData()?.value(),
      setResumeData: (text: unknown): void => {
        const slide = model.getSlide();
        // A slide that has gone, or is still to come back, would be recorded as it is not.
        if (!this.isMounted || !slide.visit?.hasBegun) return;
        remoteData()?.changeValue(String(text ?? ''));
        slide.prepareResumeData({ retainState: true });
      },
      triggerHostEvent(eventName: unknown): void {
        const isCalled = (trigger: TriggerRecord) => trigger.eventName === eventName;
        model.executeFilteredPlayerEvent(isCalled, 'onclientevent');
      },
    };
    this.postMessaging = new PostMessaging(methods, String(model.id), this.frame?.contentWindow);
    this.postMessaging.onConnect = () => {
      this.isConnected = true;
      this.sendVolume();
    };
  }

  private closeChannel(): void {
    const { postMessaging } = this;
    this.postMessaging = undefined;
    this.isConnected = false;
    if (postMessaging) setTimeout(() => postMessaging.tearDown(), LAST_WORDS);
  }

  private sendVolume(): void {
    this.tell('setVolume', appState.currentVolume(), (reason) =>
      report('setVolume', 'Cannot set volume', reason),
    );
  }

  private tell(method: string, argument: unknown, onFail: (reason: unknown) => void): void {
    if (this.isConnected) this.postMessaging?.request(method, argument).fail(onFail);
  }
}

function markup(view: WebObjectSlideObjectView) {
  const { playerProps, winScale, model } = view.props;
  const size = {
    width: pxify(Number(playerProps.width) * winScale),
    height: pxify(Number(playerProps.height) * winScale),
  };
  const thumbAssetId = view.showThumb() ? model.get('thumbAssetId') : undefined;
  const classes = [
    view.showThumb() ? 'hidden' : 'shown',
    view.checkIsTollis() && 'webobject-tollis',
  ];
  const hasFocus = Boolean(playerProps.tabFocused) && !view.showThumb();
  return (
    <div class="webobject is-scrollable" tabIndex={-1} style={size}>
      {hasFocus && <Edge onFocus={() => view.onEdgeFocus(true)} />}
      <iframe
        // A new frame for each address: the Back button leaves the course, not the page in it.
        key={view.state.url}
        ref={view.ref('frame')}
        src={view.state.url}
        class={classes.filter(Boolean).join(' ')}
        // By itself, the browser would lead from outside into the page, and out again.
        tabIndex={-1}
        title={String(playerProps.accessibleText ?? '')}
        allow="autoplay; fullscreen"
      />
      {hasFocus && view.state.leadsOn && <Edge onFocus={() => view.onEdgeFocus(false)} />}
      {thumbAssetId !== undefined && (
        <img
          class="thumbnail"
          src={assetManager.getAssetUrl(thumbAssetId)}
          style={size}
          alt=""
          onClick={() => view.showContent()}
          onTouchStart={() => view.showContent()}
        />
      )}
    </div>
  );
}

/** Takes the focus that leaves the page in the frame. */
const Edge = ({ onFocus }: { onFocus(): void }) => (
  // biome-ignore lint/a11y/noNoninteractiveTabindex: it hands the focus on at once
  <span tabIndex={0} onFocus={onFocus} />
);
