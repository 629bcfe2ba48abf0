/*
 * Builds the small prompts that open in a window of their own: a piece of harbour news and the
 * question whether to resume. Each is an ordinary slide with a scroll area for the words and a row
 * of buttons, whose actions come with the answers. The records for the scroll area and the buttons
 * are put together by hand here instead of with the shared `button`. The course lists the slides
 * as its messages and opens them by name, from a link or when a learner comes back.
 */
import type { ActionRecord, SlideObjectOf } from '../src/course-data/index.ts';
import { closeWindow } from '../tools/course/actions.ts';
import { drawn } from '../tools/course/drawing.ts';
import type { Slide } from '../tools/course/slide.ts';
import { placed, type StageObject } from '../tools/course/stageObject.ts';
import { layOut } from '../tools/course/textLayout.ts';
import { colours, type } from './look.ts';
import { courseId, text } from './parts.ts';

/**
 * The size serves both the window and the slides in it, so they match. The course also uses the id
 * for its resume prompt, while the news link spells it out as a string.
 */
export const messageWindow = { id: 'MessageWnd', width: 640, height: 300 };

/**
 * One button of a prompt: the words on it and what happens when it is released. The place in the
 * list counts, as it sets the button's position, its name and the colour of its label.
 */
interface Answer {
  label: string;
  actions: ActionRecord[];
}

/** The window cuts a tenth off either side of its slide. */
const inner = { x: 64, width: 512 };

/**
 * A prompt. The window shows the message as text of its own, read from the scroll area's label,
 * and the slide's buttons below it.
 */
function message(name: string, title: string, words: string, answers: Answer[]): Slide {
  // Buttons start 216 pixels apart, 200 for the button and 16 between: the first at 88, the second
  // at 304, ending at 504. A third would run from 520 to 720, past the window's 640, so two
  // answers are the most that fit.
  return {
    name,
    title,
    width: messageWindow.width,
    height: messageWindow.height,
    background: colours.white,
    layout: 'message',
    trackViews: false,
    objects: [
      messageText(words),
      ...answers.map((answer, index) =>
        promptButton(`${courseId}_${name}_btn${index}`, answer, {
          x: inner.x + 24 + index * 216,
          width: 200,
          // The course's sheet gives the first button a dark ground and the others a light one.
          colour: index === 0 ? colours.white : colours.sea,
        }),
      ),
    ],
  };
}

function messageText(words: string): StageObject {
  // The area ends at 72 + 120 = 192, which leaves 32 pixels above the buttons at 224. Its width
  // leaves out 24 pixels on either side of `inner`, so the words line up with the first button.
  const place = { name: 'message', x: inner.x + 24, y: 72, width: inner.width - 48, height: 120 };
  const box = { left: 0, top: 0, right: place.width, bottom: place.height };
  // The words lie at 0,0 because their place is counted from the area's corner, not the slide's.
  // The background is an empty group, so nothing is drawn behind them.
  return {
    kind: 'scrollarea',
    ...placed(place, { tabEnabled: false }),
    contentwidth: place.width,
    contentheight: place.height,
    background: { type: 'vector', vectorData: { ...box, pr: drawn({ nodeType: 'g' }) } },
    objects: [text({ name: 'words', x: 0, y: 0, width: place.width, text: words })],
  };
}

/**
 * Only the label is coloured here; no fill is set, so `colour` must suit the ground that the
 * button gets from the course's sheet.
 */
function promptButton(
  name: string,
  { label, actions }: Answer,
  { x, width, colour }: { x: number; width: number; colour: string },
): SlideObjectOf<'button'> {
  const height = 52;
  const style = { ...type.label, colour };
  // The label is laid out in a box of exactly the button's size, which centres it both ways. The
  // result is a drawing, so the plain words go along as `altText`.
  const { drawing } = layOut(label, style, { width, height, align: 'center', valign: 'center' });
  return {
    kind: 'button',
    ...placed({ name, x, y: 224, width, height }),
    accType: 'button',
    data: {
      hotlinkId: '',
      accState: 0,
      html5data: { xPos: 0, yPos: 0, width, height, strokewidth: 0 },
      textdata: {
        kind: 'textdata',
        id: '01',
        type: 'vectortext',
        altText: label,
        vectortext: { left: 0, top: 0, right: width, bottom: height, pr: drawn(drawing) },
      },
    },
    events: [{ kind: 'onrelease', actions }],
  };
}

/**
 * The course refers to these slides by name in its link for the news and in its resume settings.
 * The two answers of the resume prompt differ only in the flag they hand to `resume_player`.
 * Putting an answer first gives it the white label.
 */
export const messages: Slide[] = [
  message('HarbourNewsSlide', 'News from the harbour', 'The ferry is on time. Isn’t that nice?', [
    { label: 'It is', actions: [closeWindow()] },
  ]),
  message('ResumePromptSlide', 'Welcome back', 'Would you like to go on where you left off?', [
    { label: 'Resume', actions: [{ kind: 'resume_player', resume: true }] },
    { label: 'Start over', actions: [{ kind: 'resume_player', resume: false }] },
  ]),
];
