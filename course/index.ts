/** The demonstration course: a tour of what a course can do, one thing a slide. */
import { join } from 'node:path';
import { goTo } from '../tools/course/actions.ts';
import type { Course } from '../tools/course/course.ts';
import { frame, frameColours, nightColours } from './frame.ts';
import { fonts } from './look.ts';
import { media } from './media.ts';
import { messages, messageWindow } from './messages.ts';
import { courseId, stage } from './parts.ts';
import { rowingBoat } from './rowingBoat.ts';
import { arrivingSlides } from './slides/arrivals.ts';
import { ashore, captain } from './slides/captain.ts';
import { cargo } from './slides/cargo.ts';
import { castingOff } from './slides/castingOff.ts';
import { chart } from './slides/chart.ts';
import { exam } from './slides/exam.ts';
import { films } from './slides/films.ts';
import { flagSignals } from './slides/flags.ts';
import { gate } from './slides/gate.ts';
import { helm, timers } from './slides/helm.ts';
import { keyboard } from './slides/keyboard.ts';
import { labels } from './slides/labels.ts';
import { layers } from './slides/layers.ts';
import { logbook } from './slides/logbook.ts';
import { map } from './slides/map.ts';
import { masks } from './slides/masks.ts';
import { fresh, kept } from './slides/memory.ts';
import { motion } from './slides/motion.ts';
import { backgroundMusic, band, concert, concertMusic, stroll } from './slides/music.ts';
import { notices } from './slides/notices.ts';
import { opinion } from './slides/opinion.ts';
import { office, tow } from './slides/pages.ts';
import { pointing } from './slides/pointing.ts';
import { openSea, porthole } from './slides/porthole.ts';
import { radio } from './slides/radio.ts';
import { result } from './slides/result.ts';
import { shadows } from './slides/shadows.ts';
import { signal } from './slides/signal.ts';
import { signs } from './slides/signs.ts';
import { sounds } from './slides/sounds.ts';
import { states } from './slides/states.ts';
import { telescope } from './slides/telescope.ts';
import { touching } from './slides/touching.ts';
import { turned } from './slides/turned.ts';
import { variables } from './slides/variables.ts';
import { voyage } from './slides/voyage.ts';
import { welcome } from './slides/welcome.ts';
import { wheelhouse } from './slides/wheelhouse.ts';
import { album, postcard, windows } from './slides/windows.ts';
import { wordbank } from './slides/wordbank.ts';
import { setStates } from './states.ts';

/**
 * Much here is joined by plain strings, so a renamed slide, window or quiz must be changed
 * wherever it is named. The quiz `licence` lists its slides by name, and `scoreRefs` points back
 * to its id. `exam` stands under `draws` and not among the slides, so a copy of `signal` is given
 * `next: 'exam'` to lead there. The resume prompt names a slide from `messages` and opens it in
 * `messageWindow`. Each `customlink_` event answers a link of the frame. `isReviewing` alone has
 * `resume: false`, so it is not kept for a later visit; the other variables are.
 */
export const course: Course = {
  id: courseId,
  projectId: '5pWelcomeAb',
  title: 'Welcome aboard',
  language: 'en-US',
  description: 'A short tour of what a course can do.',
  author: 'The course player’s authors',
  version: '3.70.25094.0',
  stage,
  fonts: Object.values(fonts),
  frameFont: {
    family: 'Figtree2D9B61C8',
    regular: fonts.text,
    bold: fonts.strong,
  },
  colours: frameColours,
  schemes: { night: nightColours },
  frame,
  start: 'welcome',
  scenes: [
    { name: 'settingOff', title: 'Setting off', slides: [welcome, chart] },
    { name: 'aboard', title: 'On board', slides: [states, layers, variables, notices] },
    { name: 'deck', title: 'Lend a hand', slides: [cargo, wordbank, signs, castingOff] },
    {
      name: 'underway',
      title: 'Under way',
      slides: [motion, masks, ...arrivingSlides, telescope, voyage],
    },
    { name: 'watch', title: 'On watch', slides: [wheelhouse, logbook, radio, flagSignals] },
    {
      name: 'harbour',
      title: 'Round the harbour',
      slides: [map, labels, pointing, turned, touching, shadows],
    },
    {
      name: 'quay',
      title: 'Sound and film',
      slides: [sounds, films, band, stroll, concert, captain, ashore],
    },
    {
      name: 'abroad',
      title: 'Beyond the slide',
      slides: [windows, postcard, ...album, porthole, openSea, office, tow, gate],
    },
    { name: 'home', title: 'Back home', slides: [kept, fresh, helm, keyboard] },
    {
      name: 'pilot',
      title: 'Your licence',
      slides: [{ ...signal, next: 'exam' }, opinion, result],
      draws: [exam],
    },
  ],
  messages,
  media,
  attachments: join(import.meta.dirname, 'attachments'),
  pages: join(import.meta.dirname, 'pages'),
  innerCourses: { 'vesk_content/rowingBoat': rowingBoat },
  thumbnail: join(import.meta.dirname, 'thumbnail.jpg'),
  windows: [
    messageWindow,
    { id: 'LightboxWnd', width: 1040, height: 585 },
    { id: 'LightboxControlsWnd', width: 1040, height: 585 },
  ],
  variables: [
    { kind: 'variable', name: 'passengers', type: 'number', value: 2, resume: true },
    { kind: 'variable', name: 'departures', type: 'number', value: 0, resume: true },
    { kind: 'variable', name: 'flagIsUp', type: 'boolean', value: false, resume: true },
    { kind: 'variable', name: 'speed', type: 'number', value: 10, resume: true },
    { kind: 'variable', name: 'chain', type: 'number', value: 50, resume: true },
    { kind: 'variable', name: 'channel', type: 'number', value: 6, resume: true },
    { kind: 'variable', name: 'skipper', type: 'string', value: '', resume: true },
    { kind: 'variable', name: 'gulls', type: 'string', value: '', resume: true },
    { kind: 'variable', name: 'remarks', type: 'string', value: '', resume: true },
    { kind: 'variable', name: 'isReviewing', type: 'boolean', value: false, resume: false },
    { kind: 'variable', name: 'pointsSeen', type: 'number', value: 0, resume: true },
    { kind: 'variable', name: 'learner', type: 'string', value: '', resume: true },
    { kind: 'variable', name: 'wind', type: 'number', value: 'RAND|1|6', resume: true },
  ],
  globalaudiolib: backgroundMusic,
  audioplaylists: [concertMusic],
  quizzes: [
    {
      id: 'licence',
      lmstext: 'Licence for small ferries',
      slides: ['signal', 'exam', 'opinion'],
      passPercent: 60,
      resettype: 'all',
    },
  ],
  timers,
  scoring: {
    type: 'quiz',
    scoreRefs: [{ ref: 'licence', mustpass: true }],
    passStatus: 'pass',
    failStatus: 'fail',
  },
  resume: {
    id: courseId,
    prompt: true,
    slideId: '@_player.ResumePromptSlide',
    window: messageWindow.id,
    flashresume: true,
    lmsresume: true,
  },
  events: [
    {
      kind: 'onobjectevent',
      eventName: 'next_pressed',
      actions: [{ kind: 'trigger_next_slide' }],
    },
    {
      kind: 'onobjectevent',
      eventName: 'prev_pressed',
      actions: [{ kind: 'trigger_prev_slide' }],
    },
    {
      kind: 'onobjectevent',
      eventName: 'submit_pressed',
      actions: [{ kind: 'trigger_submit_slide' }],
    },
    {
      kind: 'onobjectevent',
      eventName: 'submitall_pressed',
      actions: [{ kind: 'trigger_submitall_slide' }],
    },
    {
      kind: 'onobjectevent',
      eventName: 'finish_pressed',
      actions: [{ kind: 'trigger_slide_finish' }],
    },
    // The keys Home and End.
    { kind: 'first_slide_triggered', actions: [goTo('welcome')] },
    { kind: 'last_slide_triggered', actions: [goTo('signal')] },
    // The links of our own in the frame's top bar.
    { kind: 'customlink_chart', actions: [goTo('chart')] },
    { kind: 'customlink_postcard', actions: [goTo('postcard', 'LightboxWnd')] },
    { kind: 'customlink_album', actions: [goTo('albumCompass', 'LightboxControlsWnd')] },
    { kind: 'customlink_news', actions: [goTo('HarbourNewsSlide', 'MessageWnd')] },
  ],
  actionGroups: { _setstates: { kind: 'actiongroup', actions: setStates } },
};
