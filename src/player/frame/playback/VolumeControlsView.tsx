/*
 * Shows a volume button with a vertical slider, on desktop only. Moving the slider, by pointer or
 * by key, does not set the state directly: the value is published as a volume event, and the
 * subscription to that same event updates `volumeStrength`. What can be heard is followed
 * separately through `appState` and drives the icon, so muting changes the icon while the slider
 * keeps its place. Keyboard focus moves between button and slider as the slider opens and closes.
 */
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { appState } from '../../course/appState.ts';
import { detection } from '../../device/detection.ts';
import { type Mouseable, mouseable } from '../../stage/gestures/mouseable.ts';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import { IconView } from '../../view/icons/IconView.tsx';
import { keyManager, type Tabbable } from '../../view/keyboard/keyManager.ts';
import { extendView } from '../../view/viewOverride.ts';
import { tabStop } from '../tabStop.ts';

interface State {
  /** The slider shows. */
  isOpen: boolean;
  /** 0 to 1; as it was before, while the sound is muted. */
  volumeStrength: number;
  /** What can be heard of it. */
  loudness: number;
  i18nvolume: string;
}

/** The length of the slider's line, in percent of the box that its parts are placed in. */
const LINE = 52;

export interface VolumeControlsView extends Mouseable {}

/** A button that opens a slider for the volume. */
export class VolumeControlsView extends BaseView<ViewProps, State> {
  static {
    extendView(this, {
      displayName: 'VolumeControls',
      template: markup,
      mixins: [tabStop, mouseable],
      stringTitles: { volume: 'acc_volume' },
      subscriptions: { [events.volume.CHANGED]: 'onVolumeChanged' },
    });
  }

  override getInitialState() {
    const volume = appState.currentVolume();
    return { isOpen: false, volumeStrength: volume, loudness: volume };
  }

  override didMount(): void {
    this.listenTo(appState, 'change:currentVolume', () =>
      this.setState({ loudness: appState.currentVolume() }),
    );
    // This element wraps the button alone, so a click or release on the slider counts as outside
    // too and closes it.
    const button = this.find('.volume');
    this.registerEvent('clickoutside', () => this.close(), button);
    this.registerEvent('releaseoutside', () => this.close(), button);
  }

  override didUpdate(_props: ViewProps, { isOpen }: State): void {
    // Focus can move only after the render, since the slider is marked hidden until then. Without
    // `tabFocused`, as when the mouse opens it, focus stays where it is.
    if (this.state.tabFocused && this.state.isOpen !== isOpen) this.focusPart();
  }

  onVolumeChanged(volumeStrength: number): void {
    this.setState({ volumeStrength });
  }

  toggle(): void {
    this.setState({ isOpen: !this.state.isOpen });
  }

  close(): void {
    this.setState({ isOpen: false });
  }

  publish(): void {
    // An input's value is a string, so '0.7' has to become 0.7 for those who listen.
    pubSub.trigger(events.volume.CHANGED, Number(this.slider().value));
  }

  override stealFocus(_item: Tabbable, byClick?: boolean): void {
    // A click still focuses the part but does not draw the focus mark, which is meant for the
    // keyboard.
    this.setState({ tabFocused: !byClick });
    this.focusPart();
  }

  override releaseFocus(): void {
    // Both go in one change: if `tabFocused` were still true when the slider closes, `didUpdate`
    // would pull the focus back to the button.
    this.setState({ isOpen: false, tabFocused: false });
    const focused = document.activeElement as HTMLElement | null;
    if (this.el?.contains(focused)) focused?.blur();
  }

  override actionKeyCallback(): boolean {
    // The action key opens and does not toggle, so pressing it again leaves the slider open.
    this.setState({ isOpen: true });
    return true;
  }

  override treeKeyCallback(_item: Tabbable, decrease: boolean): boolean {
    if (!this.state.isOpen) return false;
    // Each step is 0.1 and the browser stops at 0 and 1. Steps made by script raise no input
    // event, so the new value has to be published by hand.
    if (decrease) this.slider().stepDown();
    else this.slider().stepUp();
    this.publish();
    return true;
  }

  override edgeKeyCallback(_item: Tabbable, isEnd: boolean): boolean {
    if (!this.state.isOpen) return false;
    const slider = this.slider();
    // The end gives the slider's maximum, 1.0, and the start its minimum, 0. While the slider is
    // closed these keys change nothing.
    slider.value = isEnd ? slider.max : slider.min;
    this.publish();
    return true;
  }

  private focusPart(): void {
    if (this.state.isOpen) this.slider().focus();
    else this.find('.volume > button')?.focus();
  }

  private slider(): HTMLInputElement {
    return this.find('input') as HTMLInputElement;
  }
}

function markup(view: VolumeControlsView) {
  const { isOpen, loudness, i18nvolume, tabFocused } = view.state;
  return (
    <div class={`controls-group control-bar inflexible ${detection.isDesktop ? '' : 'hidden'}`}>
      <div class={`btn cs-button volume ${!isOpen && tabFocused ? 'focused' : ''}`}>
        <button
          type="button"
          class={`btn-unstyled text-align-middle frame-button ${isOpen ? 'is-on' : ''}`}
          aria-expanded={isOpen}
          tabIndex={-1}
          onClick={() => view.toggle()}
        >
          <IconView type="volume" isOpen={isOpen} volumeStrength={10 * loudness} />
          <span class="accessibility">{i18nvolume}</span>
        </button>
      </div>
      <Slider view={view} />
    </div>
  );
}

function Slider({ view }: { view: VolumeControlsView }) {
  const { isOpen, volumeStrength, i18nvolume, tabFocused } = view.state;
  // Half volume gives 26: the progress is 26% high and the dot sits at 50 − 26 = 24% from the top.
  // At 0 the dot is at 50%, at full volume at −2%, so a louder sound moves it up.
  const strength = LINE * volumeStrength;
  // The mark is on the slider while it is open and on the button while it is closed, so the two do
  // not show it together.
  const classes = [!isOpen && 'hidden', isOpen && tabFocused && 'focused'].filter(Boolean);
  return (
    <div
      id="control-volume-slider"
      class={`btn cs-volume cs-button slider-bar ${classes.join(' ')}`}
      // The end of a click closes the slider, and the start of a touch would: before it has moved.
      onTouchStart={(event) => event.stopPropagation()}
    >
      <div class="volume-parts">
        <div class="volume-track" />
        <div class="volume-progress" style={{ height: `${strength}%` }} />
        <div class="volume-dot" style={{ top: `${50 - strength}%` }} />
      </div>
      <input
        type="range"
        class="cs-volume"
        min="0"
        max="1.0"
        step="0.1"
        value={volumeStrength}
        aria-label={i18nvolume}
        aria-orientation="vertical"
        tabIndex={-1}
        onFocus={() => keyManager.focusItem(view, true)}
        onInput={() => view.publish()}
      />
    </div>
  );
}
