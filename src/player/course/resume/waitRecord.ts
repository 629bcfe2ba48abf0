import type { Observable } from '../../base/Observable.ts';
import type { SlideObject } from '../objects/SlideObject.ts';
import type { Audio } from '../slide/Audio.ts';
import type { SlideLayer } from '../slide/SlideLayer.ts';

type Medium = Audio | SlideObject;

/** How a sound or film stands. One that is stopped or over does not go on with its layer. */
const RESTS = '0';
const PLAYS = '1';
const STOPPED = '2';
const OVER = '3';
/** It plays below an open layer, whose closing may wait for its end: so it goes on before that. */
const PLAYS_BELOW = '4';

/**
 * Of a layer that a cue has paused for the learner, or below which something plays: how each of its sounds
 * and films stands. The end of one that plays may be what the layer waits for, or the one above it.
 */
export function writeWait(layer: SlideLayer): string {
  const plays = layer.isTimelineLayerPlayable() ? PLAYS : PLAYS_BELOW;
  const states = mediaOf(layer)
    .map((medium) => (layer.interrupted.has(medium) ? PLAYS : stateOf(medium, plays)))
    .join('');
  return layer.timeline().isHalted() || states.includes(PLAYS_BELOW) ? states : '';
}

/**
 * What was playing begins anew, once the layer is there. An earlier version did not tell: then the layer
 * waits for nobody, since what is under way goes on only with its timeline.
 */
export function readWait(layer: SlideLayer, text: string): void {
  const timeline = layer.timeline();
  const media = mediaOf(layer);
  if (text.length !== media.length) {
    if (media.some(mayBeUnderWay)) timeline.forgetHalt();
    return;
  }
  media.forEach((medium: Observable & Pick<SlideObject, 'film'>, place) => {
    const state = text[place];
    const beginAnew = () => medium.trigger('resume:playing');
    if (state === PLAYS_BELOW) layer.getSlide().visit?.endings.push(beginAnew);
    if (!timeline.isHalted()) return;
    if (state === PLAYS) layer.interrupted.set(medium, beginAnew);
    if (state === STOPPED) medium.film?.stop();
    if (state === OVER) medium.film?.end();
  });
}

const mediaOf = (layer: SlideLayer): Medium[] => [
  ...layer.audiolib(),
  ...layer.objectIndex.filter((object) => object.isKind('video')),
];

const isFilm = (medium: Medium): medium is SlideObject => 'isSlideObject' in medium;

/** A sound that does not go on has that in its own record. */
function stateOf(medium: Medium, plays: string): string {
  if (!isFilm(medium)) return medium.prop('isPlaying') ? plays : RESTS;
  const { film } = medium;
  if (film?.isPlaying) return plays;
  if (film?.state === 'stopped') return STOPPED;
  return film?.isOver ? OVER : RESTS;
}

const mayBeUnderWay = (medium: Medium): boolean =>
  isFilm(medium) ? medium.prop('OnStage') : medium.prop('resumeOnTimelinePlay');
