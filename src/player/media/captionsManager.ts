import { scriptSync } from '../base/dataSync.ts';
import { throwError } from '../base/errorManager.ts';
import { events } from '../base/events.ts';
import type { Model } from '../base/Model.ts';
import { pubSub } from '../base/pubSub.ts';
import { whenFirstSlideShows } from '../time/firstSlide.ts';
import { type CaptionCue, parseCaptions } from './captionFile.ts';
import type { CourseMedia } from './courseMedia.ts';
import { whenThere } from './secondTries.ts';

type AssetId = number | string;

/** A view that plays a medium with captions. */
export interface CaptionedView {
  getAssetId(): AssetId;
  /** The learner sees or hears it, or may do so at any time. */
  offersCaptions(): boolean;
}

interface Windows {
  getCurrentWindowSlide(): { id?: string; isMessageSlide(): boolean } | undefined;
}

/** The player variable that holds whether captions are on. */
interface Switch {
  value(): unknown;
  changeValue(value: boolean): void;
  on(event: 'change:value' | 'variable:refreshView', handler: () => void): unknown;
}

const FALLBACK_FONT = '"Open Sans Full", Helvetica, Arial, sans-serif';

let windows: Windows;
let displayCaptions: Switch | undefined;
let isOn = false;
let isButtonAllowed = false;
let font = FALLBACK_FONT;
let cues = new Map<string, CaptionCue[]>();
/** By the id of their slide. */
let views = new Map<string, Set<CaptionedView>>();

/** The captions of the course's sounds and videos, and whether the learner wants them. */
export const captionsManager = {
  /** `controls` are the settings of the frame. */
  initialize(course: CourseMedia, controls: Model, ofCourse: Windows, variable?: Switch): void {
    windows = ofCourse;
    displayCaptions = variable;
    isOn = variable?.value() === true;
    isButtonAllowed = controls.get('closed_captions') === true;
    const ownFont = controls.get('font');
    font = ownFont ? `"${ownFont}", ${FALLBACK_FONT}` : FALLBACK_FONT;
    cues = new Map();
    views = new Map();
    pubSub.on({
      [events.slide.STARTED]: captionsManager.reloadCaptions,
      [events.layer.PLAYING]: captionsManager.reloadCaptions,
      [events.captions.ENABLE]: onEnable,
    });
    const followVariable = () => setOn(variable?.value() === true);
    variable?.on('change:value', followVariable);
    variable?.on(events.variable.REFRESH_VIEW, followVariable);
    const early = course.firstSlideAssets()?.map((id) => course.assets.get(id));
    for (const asset of course.assets) {
      const url = asset.captions();
      if (!url) continue;
      const load = () => loadCues(String(asset.id), url);
      // A course may have hundreds of these files. They would come before those of the first slide.
      if (early?.includes(asset)) load();
      else whenFirstSlideShows(load);
    }
  },

  isCaptionButtonToggled: (): boolean => isOn,
  canShowCaptionButton: (): boolean => isButtonAllowed,
  getCaptionFont: (): string => font,
  getCaptions: (assetId: AssetId): CaptionCue[] | undefined => cues.get(String(assetId)),

  hasCaptions(assetIds: AssetId | AssetId[]): boolean {
    return [assetIds].flat().some((id) => captionsManager.getCaptions(id)?.length);
  },

  mount(view: CaptionedView, slideId: string): void {
    const ofSlide = views.get(slideId) ?? new Set();
    views.set(slideId, ofSlide.add(view));
  },

  unmount(view: CaptionedView, slideId: string): void {
    views.get(slideId)?.delete(view);
  },

  /** Offers the captions button where a medium of the slide has some. */
  reloadCaptions(): void {
    const slide = windows.getCurrentWindowSlide();
    if (!isButtonAllowed || !slide || slide.isMessageSlide()) return;
    const ofSlide = [...(views.get(slide.id ?? '') ?? [])];
    const isOffered = ofSlide.some(
      (view) => captionsManager.hasCaptions(view.getAssetId()) && view.offersCaptions(),
    );
    pubSub.trigger(isOffered ? events.captions.SHOW_BUTTON : events.captions.HIDE_BUTTON);
  },
};

/** A variable that changes tells so by itself. */
function onEnable(isWanted: boolean): void {
  if (displayCaptions && displayCaptions.value() !== isWanted)
    displayCaptions.changeValue(isWanted);
  else setOn(isWanted);
}

function setOn(isWanted: boolean): void {
  isOn = isWanted;
  pubSub.trigger(events.captions.ENABLED, isWanted);
}

function loadCues(assetId: string, url: string, isLastTry = false): void {
  scriptSync(
    { id: 'caption' },
    {
      url,
      success: ({ data }) => {
        cues.set(assetId, parseCaptions(decodeURIComponent(String(data))));
        // The slide may have been faster.
        captionsManager.reloadCaptions();
      },
      error(reason) {
        const tell = () => report('initialize', `no captions of ${url}:`, reason);
        if (isLastTry) tell();
        else
          whenThere(url)
            .answer.done(() => loadCues(assetId, url, true))
            .fail(tell);
      },
    },
  );
}

const report = throwError('captionsManager');
