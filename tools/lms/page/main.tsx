import { render } from 'preact';
import { useEffect, useRef, useState } from 'preact/hooks';
import { Controls } from './Controls.tsx';
import { callLog } from './callLog.ts';
import { LogView } from './LogView.tsx';
import { options } from './options.ts';
import { forgetLearner, prepareLaunch } from './testLms.ts';

function TestLms() {
  const [, redraw] = useState({});
  const stage = useRef<HTMLDivElement>(null);

  const launch = () => {
    // The course that runs says its last words first, as its frame goes.
    stage.current?.replaceChildren();
    const address = prepareLaunch();
    if (options.place === 'window') window.open(address, 'course', 'popup,width=1280,height=800');
    else stage.current?.append(courseFrame(address));
  };

  const startAfresh = () => {
    stage.current?.replaceChildren();
    forgetLearner();
    launch();
  };

  useEffect(() => {
    callLog.onChange = () => redraw({});
    launch();
  }, []);

  return (
    <>
      <Controls options={options} onLaunch={launch} onStartAfresh={startAfresh} />
      <main>
        <div class="stage" ref={stage} />
        <LogView calls={callLog.calls} />
      </main>
    </>
  );
}

function courseFrame(address: string): HTMLIFrameElement {
  const frame = document.createElement('iframe');
  frame.name = 'course';
  frame.title = 'Course';
  frame.allow = 'autoplay; fullscreen';
  frame.src = options.place === 'nested' ? `/nested.html?${encodeURIComponent(address)}` : address;
  return frame;
}

render(<TestLms />, document.body);
