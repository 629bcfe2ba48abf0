/*
 * Draws the presenter of a slide: a video if there is one, otherwise a photo, then name, title and
 * at most one link. What the link says and does is decided in link(), which both the drawn span
 * and the keyboard's pressStop use, so the two can't differ. The longer text opens in a popup over
 * the event bus: moreInfo pauses a playing timeline and notes that in wasPlaying, and onPopupHide
 * reads the note to play on. On mobile, a tab entry that leads straight to moreInfo stands in for
 * the panel.
 */
import type { PresenterRecord, VideoData } from '../../../course-data/index.ts';
import { events } from '../../base/events.ts';
import { pubSub } from '../../base/pubSub.ts';
import { ellipsize } from '../../base/utils.ts';
import { actionator } from '../../course/triggers/actionator.ts';
import { windowManager } from '../../course/windows/windowManager.ts';
import { PresenterVideoView } from '../../stage/media/PresenterVideoView.tsx';
import { BaseView, type ViewProps } from '../../view/BaseView.ts';
import { stringTabler } from '../../view/stringTabler.ts';
import { extendView } from '../../view/viewOverride.ts';
import { type ElementStops, elementStops } from '../elementStops.ts';

interface Props extends ViewProps {
  presenter?: PresenterRecord;
  /** The slide's record of a video of the presenter. */
  video?: VideoData;
}

/** Characters. */
const TITLE_LENGTH = 44;

/**
 * Merges with the class below so that the members mixed in by elementStops are typed. It adds
 * nothing at run time; the mixins list has to name the same mixin.
 */
export interface PresenterView extends ElementStops {}

/** Who speaks on the slide. */
export class PresenterView extends BaseView<Props> {
  static {
    extendView(this, {
      displayName: 'Presenter',
      template: markup,
      mobileTemplate: mobileMarkup,
      mixins: [elementStops],
      stopNames: ['name', 'title', 'link'],
      subscriptions: { [events.popup.HIDE]: 'onPopupHide' },
    });
  }

  /** The slide was playing when the learner asked for more. */
  declare private wasPlaying: boolean;

  override willMount(): void {
    this.wasPlaying = false;
  }

  moreInfo(event?: Event): void {
    event?.preventDefault();
    const timeline = currentTimeline();
    // Read before the pause, since afterwards isPlaying() could no longer tell. With no current
    // slide the flag is false.
    this.wasPlaying = Boolean(timeline?.isPlaying());
    if (this.wasPlaying) timeline?.pause();
    pubSub.trigger(events.popup.SHOW, this.props.presenter?.id);
  }

  onPopupHide(): void {
    if (this.wasPlaying) currentTimeline()?.play();
    // Resetting the flag makes one pause lead to one resume: a further HIDE, from a popup that
    // moreInfo didn't open, leaves a timeline paused by the learner alone.
    this.wasPlaying = false;
  }

  /** The one link of the presenter, and what it does. */
  link(): { text: string; follow(event?: Event): void } | undefined {
    const { email, biotext } = this.props.presenter ?? {};
    // The biography wins: with biotext and email the label is 'more_info' and no mail is offered
    // here, with biotext alone it is 'bio', and with email alone the mail link follows below.
    if (biotext) {
      return { text: email ? 'more_info' : 'bio', follow: (event) => this.moreInfo(event) };
    }
    if (!email) return undefined;
    const follow = (event?: Event) => {
      event?.preventDefault();
      actionator.mailTo({ address: email });
    };
    return { text: 'send_an_email', follow };
  }

  pressStop(name: string): void {
    // The stops 'name' and 'title' do nothing when pressed. No event is at hand here, which is why
    // follow takes it as optional.
    if (name === 'link') this.link()?.follow();
  }
}

const currentTimeline = () => windowManager.getCurrentWindowSlide()?.currentTimeline();

function markup(view: PresenterView) {
  const { presenter, video } = view.props;
  return (
    <div class="presenter inflexible cs-infopanel" data-tab-group="presenter">
      {video && <PresenterVideoView ref={view.ref('video')} video={video} />}
      {presenter && (
        <div class="presenter-info">
          {presenter.mobilephoto && !video && (
            <div class="mobile-photo">
              <img src={presenter.mobilephoto} alt={presenter.name} />
            </div>
          )}
          <Details view={view} presenter={presenter} />
        </div>
      )}
    </div>
  );
}

function Details({ view, presenter }: { view: PresenterView; presenter: PresenterRecord }) {
  const { name, title, email, bio } = presenter;
  const link = view.link();
  // Empty parts are hidden by class, not left out, so the refs of the three stops exist whatever
  // the record holds.
  const hiddenWithout = (content: unknown) => (content ? '' : 'hidden');
  return (
    <div class="presenter-info-wrapper">
      <div
        ref={view.ref('name')}
        class={`presenter-name cs-name ${hiddenWithout(name)}`}
        tabIndex={-1}
      >
        <span key={name}>{name}</span>
      </div>
      <div
        ref={view.ref('title')}
        class={`presenter-title cs-title ${hiddenWithout(title)}`}
        tabIndex={-1}
      >
        <span key={title}>{ellipsize(title, TITLE_LENGTH)}</span>
      </div>
      <div
        ref={view.ref('link')}
        class={`presenter-link ${hiddenWithout(email || bio)}`}
        tabIndex={-1}
      >
        {link && (
          <span key={link.text} class="cs-link" role="link" onClick={(event) => link.follow(event)}>
            {stringTabler.getString(link.text)}
          </span>
        )}
      </div>
    </div>
  );
}

function mobileMarkup(view: PresenterView) {
  return (
    <li class="tab" role="presentation" onClick={(event) => view.moreInfo(event)}>
      <button type="button" role="tab">
        Presenter Bio
      </button>
    </li>
  );
}
