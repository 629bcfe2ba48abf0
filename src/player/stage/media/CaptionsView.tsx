/*
 * Collects the caption cues that are announced through events and draws them in one box while
 * captions are switched on. Cues are gathered while captions are off as well, so switching them on
 * in mid-sentence shows what is being said. A cue leaves when its removal is announced, and the
 * start of a slide empties the list.
 */
import { events } from '../../base/events.ts';
import { windowManager } from '../../course/windows/windowManager.ts';
import { detection } from '../../device/detection.ts';
import { vendorOverrides } from '../../device/vendorOverrides.ts';
import type { CaptionCue, CaptionNode } from '../../media/captionFile.ts';
import { captionsManager } from '../../media/captionsManager.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import type { ComponentChildren } from '../../view/view.ts';
import { extendView } from '../../view/viewOverride.ts';

interface Props extends ViewProps {
  /** Percent. */
  fontscale?: number;
  hasbb?: boolean;
  /** It belongs to a lightbox. */
  lightboxed?: boolean;
}

interface State {
  cues: CaptionCue[];
  isOn: boolean;
  zIndex: number;
}

/**
 * Has to exceed the z-index of an open lightbox, since the slide's box shows the lightbox's words
 * on devices with one place for captions.
 */
const ABOVE_LIGHTBOX = 999;

/** Elsewhere what a lightbox says stands in the lightbox. */
export const hasOnePlaceForCaptions = (): boolean => detection.isClassic && detection.isMobile;

/** Shows what is being said, over the slides. */
export class CaptionsView extends BaseView<Props, State> {
  static {
    extendView(this, {
      displayName: 'Captions',
      template: markup,
      subscriptions: {
        [events.captions.ENABLED]: 'onEnabled',
        [events.captions.ADD]: 'onAdd',
        [events.captions.REMOVE]: 'onRemove',
        [events.slide.STARTED]: 'onSlideStarted',
      },
    });
  }

  override getInitialState() {
    return { cues: [], isOn: captionsManager.isCaptionButtonToggled(), zIndex: 1 };
  }

  onEnabled(isOn: boolean): void {
    this.setState({ isOn });
  }

  onAdd(cue: CaptionCue): void {
    // While a lightbox is open, the box of the slides drops new cues unless it is the one place
    // for them; then it rises above the lightbox. The first cue after the lightbox has closed puts
    // it back to 1.
    const isBehind = windowManager.isLightBoxActive() && !this.props.lightboxed;
    if (isBehind && !hasOnePlaceForCaptions()) return;
    this.setState({ zIndex: isBehind ? ABOVE_LIGHTBOX : 1 });
    // Built from the latest state, so that cues arriving before the next drawing do not replace
    // one another.
    this.setState(({ cues }) => ({ cues: [...cues, cue] }));
    if (this.el) vendorOverrides.positionCaptions?.(this.el);
  }

  onRemove({ text }: CaptionCue): void {
    // Compared by text, so the cue handed in need not be the same object; cues with equal words go
    // together.
    this.setState(({ cues }) => ({ cues: cues.filter((cue) => cue.text !== text) }));
  }

  onSlideStarted(): void {
    this.setState({ cues: [] });
  }
}

function markup(view: CaptionsView) {
  const { fontscale = 100, hasbb } = view.props;
  const { cues, isOn, zIndex } = view.state;
  const style = {
    zIndex,
    fontFamily: captionsManager.getCaptionFont(),
    fontSize: `${fontscale}%`,
    ...(detection.isSafariMac && { transform: 'translate3d(-50%, 0, 0)' }),
  };
  return (
    <div class={`caption${hasbb ? ' with-bb' : ''}`} style={style}>
      {isOn &&
        cues.map((cue) => (
          <div key={`${cue.startTime} ${cue.text}`}>
            <p>{cue.content.map(markupOf)}</p>
          </div>
        ))}
    </div>
  );
}

/** Only the elements that captions know; whatever else a file holds is text. */
function markupOf(node: CaptionNode): ComponentChildren {
  // Text ends the recursion. An element draws its children the same way, with its speaker in
  // front: a voice "Anna" gives "Anna: " before the words.
  if (typeof node === 'string') return node;
  const { tag: Tag, voice, children } = node;
  return (
    <Tag data-voice={voice}>
      {voice && `${voice}: `}
      {children.map(markupOf)}
    </Tag>
  );
}
