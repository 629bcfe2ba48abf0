import { events } from '../base/events.ts';
import { extend } from '../base/extend.ts';
import { pubSub } from '../base/pubSub.ts';
import { SlideObject } from '../course/objects/SlideObject.ts';
import type { Scene } from '../course/scenes/Scene.ts';
import type { Slide } from '../course/slide/Slide.ts';

// What an engineer may mistype. Nothing runs this: the type check fails when one of these compiles.

export function attributes(slide: Slide, scene: Scene): void {
  // @ts-expect-error: no such attribute
  slide.get('widht');
  // @ts-expect-error: a number
  const title: string = slide.get('width');
  // @ts-expect-error: a number
  slide.set('width', title);
  // @ts-expect-error: a number
  slide.set({ width: title });
  // @ts-expect-error: no such attribute
  slide.has('widht');
  // @ts-expect-error: no such attribute
  slide.previous('widht');
  // @ts-expect-error: a number
  scene.sceneNumber('2');
  // @ts-expect-error: the children are models, not their records
  scene.get('slides').at(0)?.html5url;
}

export function playerProperties(object: SlideObject): void {
  // @ts-expect-error: no such property
  object.prop('OnStagee');
  // @ts-expect-error: true or false
  object.prop('OnStage', 'yes');
  // @ts-expect-error: true or false
  object.prop({ OnStage: 'yes' });
}

export function publishing(slide: Slide): void {
  // @ts-expect-error: no such event
  pubSub.trigger('slide:startd', 'a');
  // @ts-expect-error: the slide's id
  pubSub.trigger(events.slide.STARTED, slide);
  // @ts-expect-error: the slide's id is missing
  slide.trigger(events.slide.STARTED);
}

export function listening(slide: Slide, object: SlideObject): void {
  // @ts-expect-error: no such event
  pubSub.on('slide:startd', () => {});
  // @ts-expect-error: brings the slide's id
  pubSub.on({ [events.slide.STARTED]: (_slide: Slide) => {} });
  // @ts-expect-error: no such attribute
  object.listenTo(slide, 'change:titel', () => {});
  // @ts-expect-error: brings a text
  object.listenTo(slide, 'change:title', (_slide: Slide, _title: number) => {});
}

export class Misspelt extends SlideObject {
  static {
    // @ts-expect-error: no such event
    extend(this, { subscriptions: { 'slide:startd': 'onStarted' } });
    // @ts-expect-error: no such method
    extend(this, { subscriptions: { [events.slide.STARTED]: 'onStartd' } });
    // @ts-expect-error: no such attribute
    extend(this, { shortEvents: { self: { 'change:widht': 'onStarted' } } });
  }

  onStarted(_slideId: string): void {}
}
