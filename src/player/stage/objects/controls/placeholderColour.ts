/** Gives the placeholders inside a class the colour of the text that will replace them. */
export function colourPlaceholder(className: string, colour: string): void {
  const sheet = document.getElementById('textInputStyles') ?? createSheet();
  const selector = `.${CSS.escape(className)} `;
  if (sheet.textContent?.includes(selector)) return;
  sheet.append(`\n${selector}::placeholder { color: ${colour}; }`);
}

function createSheet(): HTMLElement {
  const sheet = document.createElement('style');
  sheet.id = 'textInputStyles';
  document.head.append(sheet);
  return sheet;
}
