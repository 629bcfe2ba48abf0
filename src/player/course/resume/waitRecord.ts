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
/** It plays whether its layer does or not. */
const PLAYS_ALONE = '4';

/**
 * Of a layer that a cue has paused for the learner, or on which something plays alone: how each of its
 * sounds and films stands. The end of one that plays may be what the layer waits for, or the one above it.
 */
export function writeWait(layer: SlideLayer): string {
  const states = mediaOf(layer)
    .map((medium) => stateOf(medium, layer))
    .join('');
  return layer.timeline().isHalted() || states.includes(PLAYS_ALONE) ? states : '';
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
    if (state === PLAYS_ALONE) layer.getSlide().visit?.endings.push(beginAnew);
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
function stateOf(medium: Medium, layer: SlideLayer): string {
  const film = isFilm(medium) ? medium.film : undefined;
  if (film ? film.isPlaying : (medium as Audio).prop('isPlaying')) {
    const goesOnWithLayer = !film || film.followsSlide() || layer.timeline().isHalted();
    return goesOnWithLayer && layer.isTimelineLayerPlayable() ? PLAYS : PLAYS_ALONE;
  }
  if (film?.state === 'stopped') return STOPPED;
  if (film?.isOver) return OVER;
  return layer.interrupted.has(medium) ? PLAYS : RESTS;
}

const mayBeUnderWay = (medium: Medium): boolean =>
  isFilm(medium) ? medium.prop('OnStage') : medium.prop('resumeOnTimelinePlay');
