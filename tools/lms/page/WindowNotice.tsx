/**
 * Tells the learner's tester where the course is, or offers a button to open it when the browser
 * refused the window.
 */
interface Props {
  isBlocked: boolean;
  /**
   * Has to open the window directly in the press, or the browser may block it again.
   */
  onOpen(): void;
}

/** Stands where the course would, while it has a window of its own. */
export function WindowNotice({ isBlocked, onOpen }: Props) {
  return (
    <div class="stage notice">
      {isBlocked ? (
        <>
          <h2>The browser has blocked the course’s window</h2>
          <p>
            It lets pages open windows only when somebody presses a button. To have the course open
            by itself, allow pop-ups for this page.
          </p>
          <button type="button" class="main" onClick={onOpen}>
            Open the course
          </button>
        </>
      ) : (
        <p>The course plays in a window of its own.</p>
      )}
    </div>
  );
}
