import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import type { Vow } from '../../base/vow.ts';
import { detection } from '../../device/detection.ts';
import { courseTime } from '../../time/courseTime.ts';
import { resumer } from '../resume/resumer.ts';
import { saveInTime } from '../resume/saveInTime.ts';
import type { Presentation } from '../scenes/Presentation.ts';
import { forwardCourseEvents } from './forwardCourseEvents.ts';
import { type Choice, chooseStorage, type Outlets } from './reportingChannel.ts';

let presentation: Presentation;
let choice: Choice = {};

/**
 * One launch of the course, from its start to its end: who hears of the learner, and who keeps their
 * place.
 */
export const session = {
  /** Gives the question whether the learner goes on where they were. */
  initialize(course: Presentation, needsOverlay: boolean, outlets: Outlets): Vow {
    presentation = course;
    choice = chooseStorage(course, outlets);
    const { channel, storage } = choice;
    resumer.initialize(course, needsOverlay, storage);
    pubSub.on({ [events.player.CLOSING]: end });
    if (channel) report(channel);
    // A channel chooses its own moments, with the commits of its LMS.
    else if (storage) saveInTime(resumer.saveOpenSlides);
    return resumer.askWhetherToResume();
  },

  courseStarted(isResumed: boolean): void {
    courseTime.start();
    choice.channel?.courseStarted(isResumed);
  },
};

function report(channel: NonNullable<Choice['channel']>): void {
  forwardCourseEvents(channel);
  // What comes back may bring other slides than the first draw.
  resumer.resumeDfd.always(() => {
    presentation.getDrawPromise().done(() => {
      channel.setTotalSlides(presentation.getUniqueSlides().length);
    });
  });
}

function end(): void {
  const { lmsUnload } = choice.channel ?? {};
  // The browser may keep the window open. Then nothing else saves at this moment.
  if (!lmsUnload || detection.isWebObject) resumer.saveOpenSlides();
  // The window is that of the course around this one.
  if (detection.isWebObject) return;
  if (presentation.isPreview()) pubSub.trigger(events.preview.NOTIFY, 'PREVIEW_CLOSE_WND');
  else if (lmsUnload) lmsUnload();
  // A window whose page is of another site refuses almost all else.
  else globalThis.top?.close();
}
