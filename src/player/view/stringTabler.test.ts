// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from 'vitest';
import { debug } from '../base/debug.ts';
import { Player } from '../course/frame/Player.ts';
import { BaseView, type ViewProps } from './BaseView.ts';
import { stringTabler } from './stringTabler.ts';
import { h, render } from './view.ts';
import { extendView } from './viewOverride.ts';

/**
 * Its only text comes from the state, where the key named under `play` is resolved into
 * `i18nplay`, so what it draws shows which table is in use.
 */
class PlayButton extends BaseView<ViewProps, { i18nplay: string }> {
  static {
    extendView(this, { displayName: 'PlayButton', stringTitles: { play: 'acc_play' } });
  }
  override template(): string {
    return this.state.i18nplay;
  }
}

const frame = (layout: object) =>
  new Player({
    default_layout: 'main',
    layouts: { main: layout },
    stringTables: { english: { string: { acc_play: 'Play', acc_mute: '' } } },
  });

// Debug mode is shared by the whole module graph and would carry over into the next test. The
// table stays as well, which is why each test initializes its own.
afterEach(() => {
  debug.debugMode = undefined;
  vi.restoreAllMocks();
});

it('gives the texts of the default layout, empty ones too, and the key where there is none', () => {
  const warning = vi.spyOn(console, 'warn').mockImplementation(() => {});
  // The method is handed over without its object, which works because it reads the module's table
  // and not `this`.
  const texts = () => ['acc_play', 'acc_mute', 'acc_next'].map(stringTabler.getString);
  stringTabler.initialize(frame({ string_table: 'english' }));
  expect(texts()).toEqual(['Play', '', 'acc_next']);
  // A key without a text has just been asked for, yet outside debug mode that makes no noise.
  expect(warning).not.toHaveBeenCalled();
  debug.debugMode = true;
  stringTabler.initialize(frame({ string_table: 'lost' }));
  expect(texts()).toEqual(['acc_play', 'acc_mute', 'acc_next']);
  // No table is called `lost`, so each of the three keys misses and warns once.
  expect(warning).toHaveBeenCalledTimes(3);
});

it('relabels what is on the page when the table is replaced', () => {
  stringTabler.initialize(frame({ string_table: 'english' }));
  render(h(PlayButton, {}), document.body);
  expect(document.body.textContent).toBe('Play');
  // The new table replaces the old one whole. The check after it needs no wait, since a change of
  // state is drawn before the call returns.
  stringTabler.reInit({ acc_play: 'Jouer' });
  expect(document.body.textContent).toBe('Jouer');
});
