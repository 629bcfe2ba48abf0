import { stringTabler } from '../view/stringTabler.ts';

const BUTTON = '.is-mobile .message-window.resume-prompt-slide .slide-object';

let sheet: HTMLStyleElement | undefined;

/** On mobile devices the buttons of the resume prompt get short texts of the frame's own. */
export function styleResumePrompt(scale: number): void {
  sheet ??= document.body.appendChild(document.createElement('style'));
  const fontSize = `font-size: ${76.923 * scale}%`;
  sheet.textContent = `
${BUTTON}:nth-child(2) .btn::after { content: ${cssText('continueresponsive')}; ${fontSize} }
${BUTTON}:nth-child(3) .btn::after { content: ${cssText('restart')}; ${fontSize} }
${BUTTON} .btn {
  line-height: 100%;
  border-width: ${Math.max(1, Math.round(1.5 * scale))}px;
  border-radius: ${30 * scale}px;
}`;
}

/** As a string of the style sheet, whatever the translator has written. */
function cssText(key: string): string {
  const escaped = stringTabler
    .getString(key)
    .replace(/["\\\n\r\f]/g, (character) => `\\${character.charCodeAt(0).toString(16)} `);
  return `"${escaped}"`;
}
