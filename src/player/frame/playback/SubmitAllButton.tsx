/*
 * Draws the button that hands in all answers, as a `SlideControlButtonView` of kind `submitall`
 * whose press stores the results of the slide and then announces it. Whether the button shows or
 * is disabled is left to that view; here only the icon depends on the device.
 */
import { refs } from '../../base/constants.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import type { Slide } from '../../course/slide/Slide.ts';
import { detection } from '../../device/detection.ts';
import { IconView } from '../../view/icons/IconView.tsx';
import { stringTabler } from '../../view/stringTabler.ts';
import { SlideControlButtonView } from './SlideControlButtonView.tsx';

/** Hands in every answer of the slide. */
export function SubmitAllButton({ slide, windowId = refs.FRAME }: Props) {
  const submit = () => {
    // Storing comes first, so that whatever answers the event finds the results in place.
    slide.storeInteractionResults();
    pubSub.trigger(events.presentation.ON_OBJECT_EVENT, 'submitall_pressed');
  };
  return (
    <div class="submit-all-button" data-tab-group="navigation">
      <SlideControlButtonView
        kind="submitall"
        slide={slide}
        windowId={windowId}
        onButtonDown={submit}
      >
        {(detection.isMobile || detection.isTouchableThemeAndPhone) && (
          <span class="btn-icon">
            <IconView type="check" />
          </span>
        )}
        <span class="text">{stringTabler.getString('submitall')}</span>
      </SlideControlButtonView>
    </div>
  );
}

interface Props {
  slide: Slide;
  windowId?: string;
}
