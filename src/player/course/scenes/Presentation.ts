import type {
  PresentationRecord,
  SlideStub,
  TriggerRecord,
  VariableValue,
} from '../../../course-data/index.ts';
import { BaseModel } from '../../base/BaseModel.ts';
import { backtick, throwError } from '../../base/errorManager.ts';
import { events } from '../../base/events.ts';
import { type Accessors, type Children, extend } from '../../base/extend.ts';
import { after, type Vow } from '../../base/vow.ts';
import { resolveDataUrl } from '../../device/courseFiles.ts';
import { dataVersioner } from '../../device/dataVersioner.ts';
import { Assets } from '../../media/Assets.ts';
import { AudioPlaylists } from '../../media/AudioPlaylists.ts';
import { Quizzes } from '../questions/Quizzes.ts';
import { Scoring } from '../questions/Scoring.ts';
import { Timers } from '../questions/Timers.ts';
import { AudioLib } from '../slide/AudioLib.ts';
import type { Slide } from '../slide/Slide.ts';
import { actionManager } from '../triggers/actionManager.ts';
import { type Eventable, eventable } from '../triggers/eventable.ts';
import { type Propertizable, propertizable } from '../variables/propertizable.ts';
import { Variables } from '../variables/Variables.ts';
import { Display } from '../windows/Display.ts';
import { SlideMap } from '../windows/SlideMap.ts';
import { PlayerVars } from './PlayerVars.ts';
import { playerGlobals } from './playerGlobals.ts';
import { Scenes } from './Scenes.ts';

/** The course's record, and what the player adds. */
interface PresentationAttributes extends PresentationRecord {
  /** The player's own variables; absent when the course declares none. */
  playerVars?: PlayerVars;
}

const shorthand = ['entryPoint', 'resume', 'events', 'actionGroups', 'playerVars'] as const;
const associations = {
  slideMap: SlideMap,
  display: Display,
  scoring: Scoring,
  variables: Variables,
  scenes: Scenes,
  assetLib: Assets,
  globalaudiolib: AudioLib,
  quizzes: Quizzes,
  timers: Timers,
  audioplaylists: AudioPlaylists,
};

const playerPropNames = { CurrentSlideId: null as string | null };

export interface Presentation
  extends Accessors<PresentationAttributes, typeof shorthand>,
    Children<typeof associations>,
    Eventable,
    Propertizable<typeof playerPropNames> {}

/** The root of the course. Every path that begins with `_player` starts here. */
export class Presentation extends BaseModel<PresentationAttributes, typeof associations> {
  static {
    extend(this, {
      mixins: [eventable, propertizable],
      abilities: { resolveAsThis: true, resolveAsParent: true, beEventTarget: true },
      shorthand,
      associations,
      resolveables: ['scenes', 'variables', 'actionGroups', 'quizzes', 'slideBank', 'timers'],
      resolvers: {
        slideBank: (segment: string, bank: { slides?: SlideStub[] }) =>
          bank.slides?.find(({ id }) => id === segment),
      },
      playerPropNames,
      subscriptions: {
        [events.data.INITIALIZED]: 'onDataInitialized',
        [events.customlink.EVENT]: 'executePlayerEvent',
        [events.actionlink.EVENT]: 'onActionLink',
        [events.presentation.ON_OBJECT_EVENT]: 'onObjectEvent',
        [events.slide.HAS_CHANGED]: 'onSlideHasChanged',
      },
    });
  }

  declare private drawPromise?: Vow;

  override initialize(): void {
    this.url = resolveDataUrl('data');
    playerGlobals.presentation = this;
  }

  /** Every slide in course order, a scene's own before its drawn ones. */
  getFlatSlides(withoutMessages = false): Slide[] {
    const scenes = withoutMessages ? this.scenes().getNonMessageScenes() : this.scenes().toArray();
    return scenes.flatMap((scene) => scene.getAllSlides());
  }

  /** The slides that count as viewed or not: one for each view group. */
  getUniqueSlides(): Slide[] {
    const byGroup = new Map<string, Slide>();
    for (const slide of this.getFlatSlides(true)) {
      const group = slide.getViewGroupId();
      if (slide.get('trackViews') === true && !byGroup.has(group)) byGroup.set(group, slide);
    }
    return [...byGroup.values()];
  }

  /** Settles once every question-bank draw has made its first draw. */
  getDrawPromise(): Vow {
    this.drawPromise ??= after(
      ...this.scenes()
        .getNonMessageScenes()
        .map((scene) => scene.getDrawPromise()),
    );
    return this.drawPromise;
  }

  /**
   * Numbers the slides through the whole course. A draw takes a number for each slide of its bank,
   * so a bank slide has the same one whatever is drawn.
   */
  createSlideIndices(): void {
    let next = 0;
    for (const scene of this.scenes()) {
      for (const slide of scene.slides()) slide.prop('Index', next++);
      for (const draw of scene.slidedraws()) {
        const bank = draw.sliderefs().map(({ id }) => id);
        for (const slide of draw.slides()) slide.prop('Index', next + bank.indexOf(slide.id ?? ''));
        next += bank.length;
      }
    }
  }

  eventByName(name: string): TriggerRecord | undefined {
    return this.events()?.find(
      ({ eventname, eventName }) => eventname === name || eventName === name,
    );
  }

  /** The course runs inside the authoring preview. */
  isPreview(): boolean {
    return this.get('preview')?.enabled === true;
  }

  getPlayerVarDefaultValues(): Record<string, VariableValue> {
    const defaults = this.get('playervars');
    return Object.fromEntries((defaults ?? []).map(({ name, value }) => [name, value]));
  }

  createPlayerVars(): void {
    this.playerVars(
      new PlayerVars({ defaults: this.getPlayerVarDefaultValues() }, { parent: this }),
    );
  }

  onDataInitialized(): void {
    dataVersioner.setDataVersion(this.get('version'));
    const draws = this.scenes()
      .toArray()
      .flatMap((scene) => scene.slidedraws().toArray());
    for (const draw of draws) {
      this.listenTo(draw, events.draw.RESET_COMPLETE, this.onDrawSlidesCreated);
    }
    if (draws.length === 0) this.onDrawSlidesCreated();
    if (this.has('playervars')) this.createPlayerVars();
  }

  onDrawSlidesCreated(): void {
    this.getDrawPromise().done(() => this.createSlideIndices());
  }

  /** Runs the list behind an entry of the frame's menu. */
  onActionLink(linkId: string): void {
    const links = this.get('actionlinks');
    const link = links?.find(({ id }) => id === linkId);
    if (link) actionManager.executeActions(link.actions, { context: this });
    else report('onActionLink', 'No action link with id', backtick(linkId));
  }

  /** Runs what the course wants when one of the frame's own buttons is pressed. */
  onObjectEvent(name: string): void {
    const trigger = this.eventByName(name);
    if (trigger) actionManager.executeActions(trigger.actions ?? [], { context: this });
  }

  onSlideHasChanged(slideId: string, isChildSlide?: boolean): void {
    if (!isChildSlide) this.prop('CurrentSlideId', slideId);
  }
}

const report = throwError('Presentation');
