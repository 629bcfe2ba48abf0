// @vitest-environment happy-dom
import { it, vi } from 'vitest';
import { openStage } from '../../testing/stage.tsx';
import { SlideObject } from './SlideObject.ts';
// Prints what a hidden button announces when it is shown. Both listeners are attached before
// `show`, or what that call sets off would go unlogged.
it('x', () => {
  const stage = openStage({ objects: [{ id: 'a', isShown: false, record: { kind: 'button' } }] });
  const m = stage.object('a');
  console.log((m.playerProps as any).heardHere.get('change').length);
  m.playerProps.on('change', () => console.log('change'));
  m.playerProps.on('all', (n: string) => console.log(n));
  m.show({ kind: 'show' } as never, { timelineLabel: 'x' } as never);
  stage.close();
});
