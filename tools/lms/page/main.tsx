/*
 * Puts the test page together and runs the launches. A launch clears the stage, has the address
 * prepared and opens it in a frame or a window. The calls that the course then makes reach the
 * log, whose onChange redraws the page, and each redraw reads the record from the peer again.
 */
import { render } from 'preact';
import { useEffect, useRef, useState } from 'preact/hooks';
import { AnswersView } from './AnswersView.tsx';
import { Controls } from './Controls.tsx';
import { callLog } from './callLog.ts';
import { LogView } from './LogView.tsx';
import { screenSize } from './launchOptions.ts';
import { options } from './options.ts';
import { RecordView } from './RecordView.tsx';
import { forgetLearner, peer, prepareLaunch } from './testLms.ts';
import { WindowNotice } from './WindowNotice.tsx';

function TestLms() {
  // The log and the record change outside of Preact, so a new empty object serves to force a
  // redraw.
  const [, redraw] = useState({});
  const [isBlocked, setBlocked] = useState(false);
  // Rendered without children and filled by hand, so a redraw leaves the running course alone. It
  // stays null when the course has a window.
  const stage = useRef<HTMLDivElement>(null);

  const launch = () => {
    // The course that runs says its last words first, as its frame goes.
    stage.current?.replaceChildren();
    const address = prepareLaunch();
    if (options.place === 'window') setBlocked(!openWindow(address));
    else stage.current?.append(courseFrame(address));
  };

  const startAfresh = () => {
    // The old course has to go before the learner is forgotten, or its last words would land in
    // the fresh record.
    stage.current?.replaceChildren();
    forgetLearner();
    launch();
  };

  useEffect(() => {
    // Set before the launch, so that the first calls of the course show at once.
    callLog.onChange = () => redraw({});
    launch();
  }, []);

  return (
    <>
      <Controls options={options} onLaunch={launch} onStartAfresh={startAfresh} />
      <main>
        {options.place === 'window' ? (
          <WindowNotice isBlocked={isBlocked} onOpen={launch} />
        ) : (
          <div class="stage" ref={stage} />
        )}
        <aside>
          <RecordView record={peer.readRecord()} isSaved={peer.isSaved()} />
          <AnswersView answers={peer.readRecord()?.answers ?? []} />
          <LogView calls={callLog.calls} />
        </aside>
      </main>
    </>
  );
}

/** Nothing when the browser blocks it. */
function openWindow(address: string): Window | null {
  const { width, height } = screenSize(options) ?? { width: 1280, height: 800 };
  // The fixed name makes a second launch reuse the window that is still open.
  return window.open(address, 'course', `popup,width=${width},height=${height}`);
}

function courseFrame(address: string): HTMLIFrameElement {
  const frame = document.createElement('iframe');
  frame.name = 'course';
  frame.title = 'Course';
  frame.allow = 'autoplay; fullscreen';
  frame.src = options.place === 'nested' ? `/nested.html?${encodeURIComponent(address)}` : address;
  // A turned phone gives 700 by 390; without a size the style sheet decides.
  const size = screenSize(options);
  if (size) {
    frame.className = 'phone';
    frame.style.width = `${size.width}px`;
    frame.style.height = `${size.height}px`;
  }
  return frame;
}

render(<TestLms />, document.body);
