import type { ActionRecord } from '../../course-data/index.ts';
import { addTo, type SlideSketch } from './records.ts';
import { openScreen, type Screen } from './screen.tsx';

/** A slide with objects to point at. */
export interface Stage extends Screen {
  element(id: string): HTMLElement;
  /** Something happens on what the object draws. */
  send(id: string, event: Event): void;
  mouse(id: string, type: string, button?: number): void;
  /** What the triggers have told, in order. */
  heard(): string;
}

/** A trigger's actions: they add a word to what the stage has heard. */
export const tell = (word: string): ActionRecord[] => [addTo('_player.story', ` ${word}`)];

/** Others may open in a lightbox over it. */
export function openStage(slide: Omit<SlideSketch, 'id'>, ...others: SlideSketch[]): Stage {
  const screen = openScreen({
    slides: [{ id: 'stage', ...slide }, ...others],
    windows: ['LightboxWnd'],
    variables: [{ kind: 'variable', name: 'story', type: 'string', value: '' }],
  });
  const element = (id: string) =>
    screen.page.querySelector<HTMLElement>(`[data-model-id="${id}"]`) as HTMLElement;
  const send = (id: string, event: Event) => {
    const drawn = element(id).querySelector('[data-accepts]') ?? element(id);
    drawn.dispatchEvent(event);
  };
  return {
    ...screen,
    element,
    heard: () => String(screen.variable('story')).trim(),
    send,
    mouse(id, type, button = 0) {
      const place = { clientX: 5, clientY: 5, bubbles: true, cancelable: true };
      send(id, new MouseEvent(type, { ...place, button }));
    },
  };
}
