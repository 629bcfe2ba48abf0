import { mirrored, type SizeRule, size } from './SizeRule.ts';

/** The bar above the slide with its links and their panels, and single things beside it. */
export const topbarSizes: SizeRule[] = [
  size('.is-desktop .header-primary', { height: 56, 'padding-left': 24, 'padding-right': 24 }),
  size('.is-desktop .menu-icon-wrapper', { width: 40, height: 40, 'border-radius': 8 }),
  ...mirrored('.is-desktop .menu-icon-wrapper', 'margin', [-12, -4]),
  size('.is-desktop .presentation-title', { 'font-size': 16, 'line-height': 22, margin: 0 }),
  size('.is-desktop .presentation-title-wrapper', { 'min-width': 0, 'line-height': 22 }),
  size('.is-desktop .top-tabs', {
    height: 40,
    'margin-top': 0,
    'margin-bottom': 0,
    'min-width': 40,
  }),
  size('.is-desktop .top-tabs-container', { height: 40, 'margin-right': -10 }),
  size('.text-direction-rtl .top-tabs-container', { 'margin-left': -10, 'margin-right': 0 }),
  size('.topmenu-item', { 'margin-right': -1 }),
  size('.text-direction-rtl .topmenu-item', { 'margin-left': -1, 'margin-right': 0 }),
  size('.topmenu-tab', { 'padding-top': 4.5, height: 40 }),
  ...mirrored('.is-desktop .topmenu-tab', 'padding', [10, 10]),
  size('.is-desktop .top-tabs-drop-icon', { width: 40, height: 40, 'border-radius': 8 }),
  size('.is-desktop .top-tabs-drop', {
    width: 240,
    padding: 8,
    'border-radius': 12,
    'font-size': 15,
  }),
  ...mirrored('.top-tabs-drop .topmenu-tab', 'padding', [12, 12]),
  size('.topmenu-panel', { height: 440, width: 300, 'margin-top': -1, 'border-radius': 4 }),
  size('.topmenu-panel-content', {
    padding: 12,
    'max-height': 416,
    'font-size': 15,
    'line-height': 22,
  }),
  ...mirrored('.topmenu-panel', '', [0]),
  size('.text-direction-rtl .topmenu-panel-content', { right: 0, bottom: 0 }),
  size('.is-desktop .micro-scrollbar', { width: 6, top: 4, bottom: 4 }),
  size('.micro-scrollbar-thumb', { width: 6, 'border-radius': 3, 'min-height': 24 }),

  size('.placeholder', { 'border-width': 1 }),
  size('.slide-loader', { width: 58, height: 58 }),
  size('#slide-lock', { width: 31, height: 34 }),
  size('.mobile-search-button', { width: 44 }),
];
