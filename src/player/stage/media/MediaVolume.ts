import { DEFAULT_VOLUME } from '../../course/constants.ts';

/**
 * How loud a sound or video plays, 0 to 1. It begins at the learner's volume as it stands. From the
 * first change on, the medium's own volume counts too; a mute that ends is no such change.
 */
export class MediaVolume {
  private own = 1;
  private presentationVol = DEFAULT_VOLUME;
  private lastHeard = 0;

  constructor(private learners: number) {
    this.lastHeard = learners;
  }

  get value(): number {
    return this.learners * this.own;
  }

  /** The learner has changed the volume, or something has muted it for a while. */
  follow(learners: number): number {
    const isChosen = this.lastHeard > 0 && learners > 0 && learners !== this.lastHeard;
    if (isChosen) this.own = this.presentationVol;
    if (learners > 0) this.lastHeard = learners;
    this.learners = learners;
    return this.value;
  }

  /** The author sets it by an action, in percent. */
  setOwn(percent: number): number {
    this.presentationVol = percent / 100;
    this.own = this.presentationVol;
    return this.value;
  }
}
