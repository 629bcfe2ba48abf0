const FORMS = [
  '::-webkit-input-placeholder',
  ':-moz-placeholder',
  '::-moz-placeholder',
  ':-ms-input-placeholder',
];

/** Gives the placeholders inside a class the colour of the text that will replace them. */
export function colourPlaceholder(className: string, colour: string): void {
  const sheet = document.getElementById('textInputStyles') ?? createSheet();
  const selector = `.${CSS.escape(className)} `;
  if (sheet.textContent?.includes(selector)) return;
  // One rule for each form: a browser drops the whole rule when it does not know one of them.
  const rules = FORMS.map((form) => `${selector}${form} { color: ${colour}; }`);
  sheet.append(`\n${rules.join('\n')}`);
}

function createSheet(): HTMLElement {
  const sheet = document.createElement('style');
  sheet.id = 'textInputStyles';
  document.head.append(sheet);
  return sheet;
}
