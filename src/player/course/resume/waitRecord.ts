import type { Observable } from '../../base/Observable.ts';
import type { SlideObject } from '../objects/SlideObject.ts';
import type { Audio } from '../slide/Audio.ts';
import type { SlideLayer } from '../slide/SlideLayer.ts';

type Medium = Audio | SlideObject;

/** How a sound or film stands while its layer waits. The last two don't go on with the layer either. */
const RESTS = '0';
const PLAYS = '1';
const STOPPED = '2';
const OVER = '3';

/**
 * Of a layer that a cue has paused for the learner: how each of its sounds and films stands. The end of one
 * that plays may be what the layer waits for.
 */
export function writeWait(layer: SlideLayer): string {
  if (!layer.timeline().isHalted()) return '';
  return mediaOf(layer)
    .map((medium) => (layer.interrupted.has(medium) ? PLAYS : stateOf(medium)))
    .join('');
}

/**
 * What was playing begins anew, once the layer is there. An earlier version did not tell: then the layer
 * waits for nobody, since what is under way goes on only with its timeline.
 */
export function readWait(layer: SlideLayer, text: string): void {
  const timeline = layer.timeline();
  const media = mediaOf(layer);
  if (!timeline.isHalted()) return;
  if (text.length !== media.length) {
    if (media.some(mayBeUnderWay)) timeline.forgetHalt();
    return;
  }
  media.forEach((medium: Observable & Pick<SlideObject, 'film'>, place) => {
    const state = text[place];
    if (state === PLAYS) layer.interrupted.set(medium, () => medium.trigger('resume:playing'));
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
function stateOf(medium: Medium): string {
  if (!isFilm(medium)) return medium.prop('isPlaying') ? PLAYS : RESTS;
  const { film } = medium;
  if (film?.isPlaying) return PLAYS;
  if (film?.state === 'stopped') return STOPPED;
  return film?.isOver ? OVER : RESTS;
}

const mayBeUnderWay = (medium: Medium): boolean =>
  isFilm(medium) ? medium.prop('OnStage') : medium.prop('resumeOnTimelinePlay');
