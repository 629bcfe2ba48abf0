interface Props {
  text: string;
  /** Shown while the text is folded; its own beginning when absent. */
  head?: string;
}

const SHORT = 60;

/** Resume texts run to thousands of characters, which few want to read. */
export function FoldedText({ text, head }: Props) {
  if (!head && text.length <= SHORT) return <>{text}</>;
  return (
    <details>
      <summary>
        {head ?? `${text.slice(0, 16).trimEnd()}…`} <small>{text.length} characters</small>
      </summary>
      <code>{text}</code>
    </details>
  );
}
