/** A step that fails is reported, and the next one goes on: there are others to serve. */
function Attempt<Answer>(strStep: string, Step: () => Answer): Answer | undefined {
  try {
    return Step();
  } catch (error) {
    console.warn(`${strStep} failed, the course goes on:`, error);
    return undefined;
  }
}

/** A text with broken percent escapes stays as it is. */
function DecodePercent(strText: string): string {
  try {
    return decodeURIComponent(strText);
  } catch {
    return strText;
  }
}
