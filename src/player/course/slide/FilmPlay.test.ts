/*
 * Runs short sequences of calls on a film and checks the state in which it ends. The steps stand
 * for the course, the learner, the browser and the slide's timeline, which all act on the same
 * state.
 */
import { expect, it } from 'vitest';
import { FilmPlay, type FilmState } from './FilmPlay.ts';

type Step = (film: FilmPlay) => void;

const start: Step = (film) => film.play();
const pause: Step = (film) => film.pause();
const coursePauses: Step = (film) => film.stop();
const browserRefuses: Step = (film) => film.refuse(true);
/**
 * Plays only a film that is still refused; one that was paused meanwhile stays at rest.
 */
const click: Step = (film) => film.refuse(false);
const slidePauses: Step = (film) => film.onTimelinePaused();
/** Nothing for a film that goes by itself. */
const slidePlays =
  (isDue?: boolean): Step =>
  (film) =>
    film.onTimelinePlaying(isDue);
/**
 * The film is due in either case, so the state after the seek alone decides.
 */
const letGoOfBar =
  (stateAfterSeek: 'playing' | 'paused'): Step =>
  (film) =>
    film.onTimelinePlaying(true, stateAfterSeek);

// Without a value for isDue, what counts is whether the film played when its timeline stopped. A
// second pause of the timeline does not wipe out an earlier yes, but coming to its end does.
it.each<[string, FilmState, Step[]]>([
  ['goes on with its slide', 'playing', [start, slidePauses, slidePlays(true)]],
  ['begins where its slide is in the middle of it', 'playing', [slidePauses, slidePlays(true)]],
  ['rests where its slide is past it', 'resting', [start, slidePauses, slidePlays(false)]],
  ['stays as the course has paused it', 'stopped', [start, coursePauses, slidePlays(true)]],
  ['plays after a seek as its slide does', 'playing', [slidePauses, letGoOfBar('playing')]],
  ['rests after a seek as its slide does', 'resting', [slidePauses, letGoOfBar('paused')]],
  ['goes on by itself if it has played', 'playing', [start, slidePauses, slidePlays()]],
  ['rests by itself if it has not', 'resting', [start, pause, slidePauses, slidePlays()]],
  [
    'rests when the learner has paused it since',
    'resting',
    [start, slidePauses, slidePlays(), pause, slidePlays()],
  ],
  [
    'rests when it has come to its end since',
    'resting',
    [start, slidePauses, start, (film) => film.end(), slidePlays()],
  ],
  [
    'goes on after a layer though its slide stood still',
    'playing',
    [slidePauses, start, slidePauses, slidePlays()],
  ],
  ['waits for the click that its browser wants', 'refused', [start, browserRefuses, start]],
  ['plays with that click', 'playing', [start, browserRefuses, click]],
  ['rests when nobody wants it any more', 'resting', [start, browserRefuses, pause, click]],
])('%s', (_, state, steps) => {
  // Each row has a film of its own, at rest and not held, with nothing to draw.
  const film = new FilmPlay(() => {});
  for (const step of steps) step(film);
  expect(film.state).toBe(state);
});
