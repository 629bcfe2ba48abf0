import type { ActionOf } from '../../../course-data/index.ts';
import { Deferred } from '../../base/vow.ts';
import { type Tween, tweenEngine } from '../../time/tweenEngine.ts';

export type LabelCommand = ActionOf<'object_action'>['command'];
type ContentEvent = 'contentin' | 'contentincomplete' | 'contentout' | 'contentoutcomplete';

/** How far a label has come out, each from 0 to 1. */
export interface LabelProgress {
  /** It grows from the tip of its arrow. */
  title: number;
  /** It stretches from the height of its title to its full one. */
  content: number;
}

/** What the steps ask of the label. */
export interface SteppingLabel {
  /** By a finger, which doesn't hover: what it opens, it opens at once. */
  isTouched(): boolean;
  isExpanded(): boolean;
  setExpanded(isExpanded: boolean): void;
  draw(progress: LabelProgress): void;
  tell(event: ContentEvent): void;
}

/** Seconds. */
const STEP = 0.3;

/** Brings a label out in two steps, its title and then its content, and back the other way round. */
export class LabelSteps {
  /** Commands wait until the label has been shown for the first time. */
  readonly prepared = new Deferred();
  readonly progress: LabelProgress = { title: 0, content: 0 };
  private readonly title: Tween;
  private readonly content: Tween;
  private current?: Tween;
  /** The step that follows when the current one is done. */
  private next?: () => void;
  private last?: { command: LabelCommand; eventType?: string };

  constructor(private readonly label: SteppingLabel) {
    const onUpdate = () => label.draw({ ...this.progress });
    const options = { paused: true, onUpdate };
    this.title = tweenEngine.to(
      this.progress,
      STEP,
      { title: 1 },
      {
        ...options,
        onComplete: () => this.goOn(),
      },
    );
    this.content = tweenEngine.to(
      this.progress,
      STEP,
      { content: 1 },
      {
        ...options,
        onComplete: () => this.onContentShown(),
        onReverseComplete: () => this.onContentHidden(),
      },
    );
  }

  end(): void {
    this.title.pause();
    this.content.pause();
  }

  /** A trigger asks for something. A pointer that moves about on the marker asks again and again. */
  command(command: LabelCommand, eventType?: string): void {
    const { last, label } = this;
    if (label.isTouched() && eventType === 'onrollout' && command === 'hidecomplete') {
      // A finger leaves the marker as soon as it has opened the label.
      const hasJustCome = last?.eventType === 'onrollover' && last.command === 'showcomplete';
      if (last?.command === 'togglecontent' || (hasJustCome && !label.isExpanded())) return;
    }
    if (command !== 'togglecontent' && command === last?.command) return;
    this.last = { command, eventType };
    if (this.next === this.showContent && command !== 'hidecomplete') return;
    this.prepared.done(() => this.run(command));
  }

  /** The marker's key. */
  toggleComplete(): void {
    this.last = undefined;
    this.prepared.done(() => this.toggleAll());
  }

  /** The learner has gone elsewhere: on the timeline, or with the keyboard. */
  hideComplete(): void {
    this.last = undefined;
    this.prepared.done(() => this.hideAll());
  }

  private run(command: LabelCommand): void {
    const isTouched = this.label.isTouched();
    if (command === 'showcomplete' || (command === 'showtitle' && isTouched)) this.showAll();
    else if (command === 'hidecomplete' || (command === 'hidetitle' && isTouched)) this.hideAll();
    else if (command === 'showtitle') this.showTitle();
    else if (command === 'hidetitle') this.hideTitle();
    else if (command === 'togglecontent' && isTouched) this.toggleAll();
    else if (command === 'togglecontent') this.toggleContent();
  }

  private toggleAll(): void {
    if (this.label.isExpanded()) this.hideAll();
    else this.showAll();
  }

  private toggleContent(): void {
    if (this.label.isExpanded()) this.hideContent();
    else this.showContent();
  }

  private showAll(): void {
    if (this.label.isExpanded()) return;
    this.showTitle();
    if (this.title.progress() === 1) this.showContent();
    else this.next = this.showContent;
  }

  private hideAll(): void {
    // A seek has reset the label's properties before it is heard of: the content may still be out.
    if (this.label.isExpanded() || this.content.progress() > 0 || this.content.isActive()) {
      this.hideContent();
      this.next = this.hideTitle;
      if (this.current === this.content) return;
    }
    this.current = undefined;
    this.hideTitle();
  }

  private showTitle(): void {
    this.current = this.title.play();
    this.next = undefined;
  }

  private readonly hideTitle = (): void => {
    this.next = this.hideTitle;
    if (this.label.isExpanded() || this.current === this.content) return;
    this.current = this.title.reverse();
    this.next = undefined;
  };

  private readonly showContent = (): void => {
    this.current = this.content.play();
    this.label.tell('contentin');
    if (this.content.progress() === 1) this.onContentShown();
  };

  private hideContent(): void {
    const { label } = this;
    if (!label.isTouched()) label.setExpanded(false);
    this.current = this.content.reverse();
    label.tell('contentout');
    if (this.content.progress() === 0) this.onContentHidden();
  }

  private onContentShown(): void {
    this.next = undefined;
    this.label.setExpanded(true);
    this.label.tell('contentincomplete');
  }

  private onContentHidden(): void {
    this.label.setExpanded(false);
    this.current = undefined;
    this.goOn();
    this.label.tell('contentoutcomplete');
  }

  private goOn(): void {
    this.next?.();
  }
}
