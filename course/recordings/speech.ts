/** What is said in the recordings, line by line. The captions are made of the same lines. */
export interface Line {
  /** Said, and written in the captions; with `spoken`, only written. */
  text: string;
  spoken?: string;
  /** Seconds of silence after it. */
  pause: number;
}

export const guide = 'Anna';
export const captain = 'Leila';

export const quayGuide: Line[] = [
  {
    text: 'Good morning & welcome to the quay.',
    spoken: 'Good morning, and welcome to the quay.',
    pause: 0.5,
  },
  { text: 'The ferry leaves when the bell rings twice.', pause: 0.6 },
  { text: 'Until then, listen to the water.', pause: 0.4 },
];

export const firstPresenter: Line[] = [
  { text: 'Hello, I am Leila, and I steer the harbour ferry.', pause: 0.6 },
  { text: 'While you look at the slide, I stand beside it and tell you more.', pause: 0.6 },
  {
    text: 'Pause the slide, and I wait for you. Move along its timeline, and I come with you.',
    pause: 0.6,
  },
  { text: 'On the next slide I begin anew.', pause: 0.8 },
];

export const secondPresenter: Line[] = [
  { text: 'Here I am again, on another slide.', pause: 0.5 },
  { text: 'Mind the step when you go ashore.', pause: 0.8 },
];
