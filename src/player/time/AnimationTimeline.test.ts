import { beforeEach, describe, expect, it, vi } from 'vitest';
import { type ManualFrames, manualFrames } from '../testing/manualFrames.ts';
import { AnimationTimeline, type AnimationTimelineOptions } from './AnimationTimeline.ts';

let frames: ManualFrames;
let log: (string | number)[];
beforeEach(() => {
  frames = manualFrames();
  log = [];
});

/** A timeline whose cues write their names down. */
function timelineWith(cues: Record<string, number>, options?: AnimationTimelineOptions) {
  const timeline = new AnimationTimeline(options);
  // Cues are added in the order in which the names are written, which decides between cues of
  // equal time. The callback looks up `log` when it runs, so a test may replace the array midway.
  for (const name in cues) timeline.add(() => log.push(name), cues[name]);
  return timeline;
}

/** An animation that knows what it shows: its own time, or nothing before it begins. */
function animation(length: number) {
  return {
    shown: undefined as number | undefined,
    stepAnimation(ms: number) {
      // Stops at its length but not at 0, so a step that came too early would show as a negative
      // number.
      this.shown = Math.min(ms, length);
    },
    totalTime: () => length,
    reset() {
      this.shown = undefined;
    },
  };
}

describe('playing', () => {
  it('calls each cue once, in the order of time, then of adding', () => {
    // `third` is added first, so the list has to be sorted by time, while `first` and `second`
    // share 100 and keep the order of adding. `fourth` at 310 stays out of the first 300 ms.
    const timeline = timelineWith({ third: 300, first: 100, second: 100, fourth: 310 });
    timeline.play();
    frames.play(300);
    expect(log).toEqual(['first', 'second', 'third']);
    frames.play(300);
    expect(log).toEqual(['first', 'second', 'third', 'fourth']);
  });

  it('tells of its end once, and asks for no more frames', () => {
    const [onUpdate, onComplete] = [vi.fn(), vi.fn()];
    const timeline = timelineWith({ last: 50 }, { onUpdate, onComplete });
    timeline.play();
    frames.play(200);
    // Frames 20 ms apart give updates at 20, 40 and 60. The third passes the duration of 50 and
    // ends the playing, so no fourth comes.
    expect(onUpdate).toHaveBeenCalledTimes(3);
    expect(onComplete).toHaveBeenCalledOnce();
    // `currentTime` is 60 by now, but `time()` is held to the duration.
    expect([timeline.time(), timeline.progress(), timeline.isActive()]).toEqual([50, 1, false]);
    expect(frames.requested()).toBe(0);
  });

  it('stands still while paused, and goes on from there', () => {
    const timeline = timelineWith({ end: 1000 });
    timeline.play();
    frames.play(100);
    timeline.pause();
    frames.play(5000);
    expect(timeline.time()).toBe(100);
    // Playing again counts the start time back from the present position, so the 5000 ms of the
    // pause are not made up for.
    timeline.play();
    frames.play(100);
    expect(timeline.time()).toBe(200);
  });

  it('keeps to one frame when paused and played within one', () => {
    const onUpdate = vi.fn();
    const timeline = timelineWith({ end: 1000 }, { onUpdate });
    timeline.play();
    timeline.pause();
    // The frame asked for by the first `play` is still to come, and pausing does not take it back.
    // A second request would double the updates from 5 to 10.
    timeline.play();
    frames.play(100);
    expect(onUpdate).toHaveBeenCalledTimes(5);
    expect(timeline.time()).toBe(100);
  });

  it('leaps with the next frame, and calls each cue on its way once', () => {
    const timeline = timelineWith({ third: 300, first: 100, second: 200, last: 900 });
    timeline.play();
    frames.play(100);
    // A leap moves only the start time back. Nothing is called until the next frame, which then
    // finds every cue passed in between due in one pass.
    timeline.leap(500);
    expect(log).toEqual(['first']);
    frames.play(100);
    // 100 played, 500 leapt and 100 played make 700, short of the last cue at 900.
    expect([timeline.time(), ...log]).toEqual([700, 'first', 'second', 'third']);
  });

  it('moves nothing when played at its end, but goes on when it is sought back', () => {
    const timeline = timelineWith({ end: 100 });
    timeline.seek(100);
    timeline.play();
    frames.play(1000);
    // The frame finds the timeline at its end with no animation under way and returns before it
    // moves the position or asks for another. `playing` stays true, which is why the seek back can
    // set it going again.
    expect([timeline.currentTime, timeline.isActive()]).toEqual([100, true]);
    timeline.seek(20);
    frames.play(40);
    expect(timeline.time()).toBe(60);
  });

  it('goes on when a cue or an animation fails, and says so', () => {
    const warning = vi.spyOn(console, 'warn').mockImplementation(() => {});
    const timeline = timelineWith({ next: 20, later: 500 });
    timeline.add(() => {
      throw new Error('no such layer');
    }, 10);
    const fail = () => {
      throw new Error('no such element');
    };
    timeline.add({ stepAnimation: fail, totalTime: () => 100 }, 10);
    timeline.play();
    frames.play(500);
    expect(log).toEqual(['next', 'later']);
    // One warning is for the cue, one for the animation. An animation that throws is taken out of
    // the active ones, or it would warn again in every later frame.
    expect(warning).toHaveBeenCalledTimes(2);
  });
});

describe('a cue that changes its own timeline', () => {
  it('stops it at its own time; the others of that instant come when it plays on', () => {
    const timeline = timelineWith({ before: 100 });
    timeline.add(() => {
      timeline.pause();
      // Added while the instant 105 is having its turn, this cue has missed it. It would be called
      // only after a rewind.
      timeline.add(() => log.push('too late'), 105);
    }, 105);
    timeline.add(() => log.push('same instant'), 105);
    timeline.add(() => log.push('after'), 110);
    const entrance = animation(50);
    timeline.add(entrance, 100);
    timeline.play();
    frames.play(1000);
    expect(log).toEqual(['before']);
    // The frame had come to 120 when the cue at 105 paused. The position goes back to 105, and the
    // animations are still moved to it, so the entrance that began at 100 shows 5.
    expect([timeline.time(), entrance.shown]).toEqual([105, 5]);
    timeline.play();
    frames.play(1000);
    expect(log).toEqual(['before', 'same instant', 'after']);
  });

  it('stops it at its very end, and the end still comes', () => {
    const onComplete = vi.fn();
    const timeline = timelineWith({}, { onComplete });
    timeline.add(() => timeline.pause(), 105);
    timeline.add(() => log.push('same instant'), 105);
    timeline.play();
    frames.play(200);
    expect(onComplete).not.toHaveBeenCalled();
    // The position already equals the duration of 105, where a frame would normally do nothing.
    // The interruption lets this one through, so the remaining cue and then `onComplete` have
    // their turn.
    timeline.play();
    frames.play(200);
    expect(log).toEqual(['same instant']);
    expect(onComplete).toHaveBeenCalledOnce();
  });

  it('does not hold back the others of the instant at which the timeline stands', () => {
    const timeline = new AnimationTimeline();
    // The cue's time is the present position, so there is nothing to go back to, and pausing does
    // not interrupt the pass.
    timeline.add(() => timeline.pause(), 0);
    timeline.add(() => log.push('background'), 0);
    timeline.play();
    timeline.seek(0);
    expect(log).toEqual(['background']);
    expect(timeline.isActive()).toBe(false);
  });

  it('seeks back: what comes before is called again, what comes after waits', () => {
    const timeline = timelineWith({ intro: 0, question: 50 });
    let isFirst = true;
    timeline.add(() => {
      log.push('back');
      // Seeking back resets the timeline and runs a whole update of its own up to 20, which calls
      // `intro` again. The outer pass is then out of date and ends before `after`.
      if (isFirst) timeline.seek(20);
      isFirst = false;
    }, 100);
    timeline.add(() => log.push('after'), 100);
    timeline.seek(100);
    expect(log).toEqual(['intro', 'question', 'back', 'intro']);
    timeline.play();
    frames.play(80);
    expect(log.slice(4)).toEqual(['question', 'back', 'after']);
  });

  it('seeks forward: the same pass goes on to there', () => {
    const onUpdate = vi.fn();
    const timeline = timelineWith({ skipped: 300, end: 900 }, { onUpdate });
    // 500 lies ahead, so nothing is reset and no second update starts. The pass under way takes
    // its next cues against the new position and comes to `skipped`, with one `onUpdate` for both
    // seeks.
    timeline.add(() => timeline.seek(500), 100);
    timeline.seek(100);
    expect(log).toEqual(['skipped']);
    expect(timeline.time()).toBe(500);
    expect(onUpdate).toHaveBeenCalledOnce();
  });

  it.each([100, 400])('is not called again by its own seek to %i', (target) => {
    const timeline = timelineWith({ intro: 0, end: 500 });
    timeline.add(() => {
      log.push('seek');
      // The reset rewinds the cues, so the seek that follows finds this one due again at 100. It
      // is still running and is passed over, though it counts as having had its turn; otherwise it
      // would seek without end.
      timeline.reset();
      timeline.seek(target);
    }, 100);
    timeline.play();
    frames.play(100);
    expect(log).toEqual(['intro', 'seek', 'intro']);
    frames.play(40);
    expect(timeline.time()).toBe(target + 40);
  });

  it('adds cues: in this pass none is called, in the next those that have not been passed', () => {
    const timeline = timelineWith({ end: 500 });
    timeline.add(() => {
      // The pass goes on to 115 and last takes the cue at 105. The new ones at 95, 100 and 104
      // then lie behind it and are missed, while 112 is still ahead and comes with the next seek.
      for (const time of [95, 100, 104, 112]) timeline.add(() => log.push(time), time);
    }, 100);
    timeline.add(() => log.push('last of the pass'), 105);
    timeline.seek(115);
    expect(log).toEqual(['last of the pass']);
    timeline.seek(120);
    expect(log).toEqual(['last of the pass', 112]);
    timeline.seek(0);
    // After the rewind the cues added earlier have their turn. The cue at 100 adds four more, but
    // those wait again, so nothing appears twice.
    timeline.seek(499);
    expect(log.slice(2, 6)).toEqual([95, 100, 104, 'last of the pass']);
  });

  it('kills it: nothing more is called', () => {
    const onUpdate = vi.fn();
    const timeline = timelineWith({}, { onUpdate });
    timeline.add(() => timeline.kill(), 10);
    timeline.add(() => log.push('after'), 10);
    timeline.play();
    frames.play(100);
    timeline.play();
    timeline.seek(50);
    expect(log).toEqual([]);
    // The kill makes the update out of date, so it ends before it would reach `onUpdate`.
    expect(onUpdate).not.toHaveBeenCalled();
    expect(frames.requested()).toBe(0);
  });
});

describe('animations', () => {
  it('wait for their start, and are undone by a seek to before it', () => {
    const fade = animation(100);
    const timeline = new AnimationTimeline();
    timeline.add(fade, 50, true);
    expect([timeline.duration, fade.shown]).toEqual([150, undefined]);
    timeline.seek(70);
    expect(fade.shown).toBe(20);
    timeline.seek(150);
    expect(fade.shown).toBe(100);
    timeline.seek(120);
    expect(fade.shown).toBe(70);
    timeline.seek(40);
    expect(fade.shown).toBeUndefined();
  });

  it('join where they would be by now when they come late, and are not begun twice', () => {
    const timeline = timelineWith({ start: 0, end: 1000 });
    timeline.add('timeline-7', 300);
    timeline.seek(350);
    const entrance = animation(100);
    const step = vi.spyOn(entrance, 'stepAnimation');
    // The label stands for 300 and the timeline is at 350, so the animation is stepped to 50 at
    // once, without waiting for a frame.
    timeline.add(entrance, 'timeline-7');
    expect(entrance.shown).toBe(50);
    timeline.seek(400);
    timeline.seek(500);
    // The entry's own cue at 300 comes due in the seek to 400 but finds it begun. There it reaches
    // its length of 100 and is dropped, so the seek to 500 steps it no more.
    expect(step.mock.calls.map(([ms]) => ms)).toEqual([50, 100]);
  });

  it('that end may take others away, and the next cue has its turn', () => {
    const timeline = timelineWith({ next: 300 });
    const [first, second] = [animation(400), animation(400)];
    const last = new AnimationTimeline({
      tweens: [animation(50)],
      onComplete() {
        timeline.remove(first);
        last.kill();
        log.push('complete');
      },
    });
    for (const entry of [first, second, last]) timeline.add(entry, 0);
    timeline.play();
    frames.play(200);
    // The latest to join is moved first. At 60 the inner timeline completes and removes `first`
    // before its step in that frame, so `first` keeps the 40 of the frame before, while `second`
    // goes on.
    expect([first.shown, second.shown]).toEqual([40, 200]);
    frames.play(100);
    expect(log).toEqual(['complete', 'next']);
  });
});

describe('a timeline in a timeline', () => {
  it('is moved by its parent alone, and lengthens it', () => {
    const parent = timelineWith({ end: 100 });
    const child = timelineWith({ inner: 40 });
    child.play();
    parent.add(child, 80);
    // Adding the child has paused it, and from then on its own `play` and `seek` do nothing. The
    // frame it had asked for earlier comes and is ignored.
    child.play();
    child.seek(40);
    frames.play(100);
    expect([log, child.isActive(), parent.duration]).toEqual([[], false, 120]);
    child.add(() => log.push('growth'), 70);
    // The child now ends at 70 and starts at 80 in its parent, so the parent grows from 120 to
    // 150.
    expect(parent.duration).toBe(150);
    parent.play();
    expect(child.isActive()).toBe(true);
    frames.play(150);
    expect(log).toEqual(['end', 'inner', 'growth']);
    parent.seek(0);
    parent.seek(120);
    expect(log.slice(3)).toEqual(['end', 'inner']);
  });

  it('may seek its parent back from one of its own cues', () => {
    const parent = timelineWith({ intro: 0 });
    const child = timelineWith({ inner: 10 });
    let isFirst = true;
    child.add(() => {
      // The child's cue at 50 falls at 70 in the parent. Seeking the parent resets the child as
      // well, in the middle of the child's own pass, so `after` is left for the second time round.
      if (isFirst) parent.seek(5);
      isFirst = false;
    }, 50);
    child.add(() => log.push('after'), 50);
    parent.add(child, 20);
    parent.play();
    frames.play(80);
    expect(log).toEqual(['intro', 'inner', 'intro']);
    frames.play(80);
    expect(log).toEqual(['intro', 'inner', 'intro', 'inner', 'after']);
  });
});

it('resets in silence', () => {
  const onUpdate = vi.fn();
  const timeline = timelineWith({ start: 0, end: 100 }, { onUpdate });
  const fade = animation(100);
  timeline.add(fade, 0);
  timeline.seek(100);
  log = [];
  onUpdate.mockClear();
  timeline.silent = true;
  // Going back from 100 resets first, which undoes the fade. The update after it is left out while
  // silent, so even the cue at 0 is not called.
  timeline.seek(0, true);
  timeline.silent = false;
  expect([log, fade.shown, timeline.time()]).toEqual([[], undefined, 0]);
  expect(onUpdate).not.toHaveBeenCalled();
});

it('completes quietly when it is asked to', () => {
  const onComplete = vi.fn();
  const timeline = timelineWith({ end: 100 }, { onComplete });
  // Quiet holds back only `onComplete`; the cues on the way are still called.
  timeline.progress(1, true);
  expect([log, timeline.progress()]).toEqual([['end'], 1]);
  expect(onComplete).not.toHaveBeenCalled();
});

describe('scrubbing', () => {
  /** The same throws for the same seed. */
  const dice = (seed: number) => (sides: number) => {
    // Each call of `dice` keeps its own seed and moves it on with every throw. Seed 1 becomes
    // 48271, so a first throw with 200 sides gives 71. The products stay well below 2 ** 53 and
    // are exact.
    seed = (seed * 48271) % 2147483647;
    return seed % sides;
  };

  /** Cues all over a timeline, most of which show an object with an entrance. */
  function course(roll: (sides: number) => number) {
    const timeline = new AnimationTimeline();
    const entrances = Array.from({ length: 12 }, () => animation(roll(200)));
    const called: number[] = [];
    for (let cue = 0; cue < 16; cue += 1) {
      const time = roll(50) * 10;
      // There are 16 cues but 12 entrances, so the last four find none and only note their time.
      const entrance = entrances[cue];
      timeline.add(() => {
        called.push(time);
        if (!entrance) return;
        // An entrance may have been added by an earlier run of this cue. Without the removal it
        // would be held twice after a seek back.
        timeline.remove(entrance);
        timeline.add(entrance, time);
      }, time);
    }
    return { timeline, called, picture: () => entrances.map(({ shown }) => shown) };
  }

  it('shows the same picture as playing to that point', () => {
    for (let seed = 1; seed <= 200; seed += 1) {
      const roll = dice(seed);
      const { timeline, called, picture } = course(roll);
      const target = roll(500);
      timeline.play();
      frames.play(target);
      timeline.pause();
      const played = picture();
      // The copy is needed because `sort` changes the array it is called on, which would make the
      // comparison hold whatever the order.
      expect(called).toEqual([...called].sort((a, b) => a - b));

      // Three seeks to anywhere, forwards or back, leave a different history behind before the
      // return to the target. The picture must depend on the time alone.
      for (let seek = 0; seek < 3; seek += 1) timeline.seek(roll(600));
      timeline.seek(target);
      expect(picture(), `course ${seed} at ${target} ms`).toEqual(played);
    }
  });
});
