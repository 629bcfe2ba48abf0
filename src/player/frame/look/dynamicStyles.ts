import { detection } from '../../device/detection.ts';
import { scaler } from '../../view/scaler.ts';
import { controlSizes } from './sizes/controls.ts';
import type { Size, SizeRule } from './sizes/SizeRule.ts';
import { sidebarSizes } from './sizes/sidebar.ts';
import { topbarSizes } from './sizes/topbar.ts';
import { windowSizes } from './sizes/windows.ts';

/** In the order of the page's sheets, which decides between equals. */
const sizeTable: readonly SizeRule[] = [
  ...controlSizes,
  ...windowSizes,
  ...sidebarSizes,
  ...topbarSizes,
];

/** Whole pixels only, or edges blur. */
const ROUNDED = /^(top|left|width|height|(padding|margin)(-(top|bottom|left|right))?)$/;

let sheet: HTMLStyleElement | undefined;

/** For a frame that grows with its slide: gives all its parts the sizes that belong to a scale. */
export function updateStyles(scale: number): void {
  if (detection.isMobile || !scaler.isShowAll()) return;
  sheet?.remove();
  sheet = document.createElement('style');
  sheet.textContent = sizeTable.map((rule) => write(rule, scale)).join('\n');
  document.body.append(sheet);
}

function write({ sel, media, attrs }: SizeRule, scale: number): string {
  const rule = `${sel} { ${attrs.map((size) => declare(size, scale)).join('; ')} }`;
  return media ? `${media} { ${rule} }` : rule;
}

function declare({ k, v, u, i }: Size, scale: number): string {
  const scaled = u === 'em' ? v : v * scale;
  const value = ROUNDED.test(k) ? Math.round(scaled) : scaled;
  return `${k}: ${value}${u}${i ? ' !important' : ''}`;
}
