/*
 * Shows a course in a frame and talks with its player in JSON-RPC, sent as window messages. A
 * request goes from the form through ask and rpc to the frame, and its answer comes back through
 * the message listener, where rpc settles the waiting promise. Notices from the player take the
 * same way in, but end in notifyPreview. Both are handed to tell, which the component ties to its
 * list.
 */
import { JSONRPCClient, JSONRPCServer, JSONRPCServerAndClient } from 'json-rpc-2.0';
import { render } from 'preact';
import { useRef, useState } from 'preact/hooks';
import { packagePath } from '../packagePath.ts';
import { FoldedText } from './FoldedText.tsx';

// The page of an authoring tool, which shows a course as its author is writing it. What you ask
// stands in the form; what the player answers, and what it leaves to the tool, in the list.

/** By the names of the requests: arguments to begin with, as JSON. */
const REQUESTS: Record<string, string> = {
  getValue: '["passengers"]',
  setVariable: '["passengers", 5]',
  gotoSlide: '["5settinCBrp.0chartbLncc"]',
  resetSlide: '["5settinCBrp.0chartbLncc"]',
  resetPlayer: '["5settinCBrp.3welcomJc6Q"]',
  setBackgroundColor: '["#123456"]',
  setStringTable: '["{\\"next\\": \\"Onwards\\"}"]',
  setColorScheme: '["{\\"name\\": \\"dusk\\", \\"css\\": \\"\\"}"]',
  setControlOptions: '["{\\"controls\\": {}}", "{}"]',
  overrideOrientations: '["all"]',
};

interface Entry {
  name: string;
  text: string;
  hasFailed?: boolean;
}

/**
 * The window of the frame, set by the iframe's ref. While it is null, nothing is sent.
 */
let player: Window | null = null;
/**
 * Does nothing until Preview renders, which puts in a function that reaches its state.
 */
let tell = (_entry: Entry): void => {};

/**
 * Server and client in one, since either side may call the other. The browser delivers a request
 * only while the frame shows a page of our own origin.
 */
const rpc = new JSONRPCServerAndClient(
  new JSONRPCServer(),
  new JSONRPCClient((request) => player?.postMessage(JSON.stringify(request), location.origin)),
);
rpc.addMethod('notifyPreview', ([notice, ...more]: [string, ...unknown[]]) => {
  tell({ name: notice, text: more.map((value) => JSON.stringify(value)).join(' ') });
});
addEventListener('message', ({ source, data }) => {
  if (source === player) rpc.receiveAndSend(JSON.parse(data));
});

async function ask(name: string, parameters: string): Promise<void> {
  // The parameters are parsed inside the try, so a slip in the typed JSON shows up in the list as
  // a failure, just like a refusal by the player.
  try {
    const answer = await rpc.request(name, JSON.parse(parameters));
    tell({ name, text: JSON.stringify(answer) });
  } catch (error) {
    tell({ name, text: (error as Error).message, hasFailed: true });
  }
}

function Preview() {
  const [entries, setEntries] = useState<Entry[]>([]);
  const [name, setName] = useState('getValue');
  const parameters = useRef<HTMLInputElement>(null);
  // Works from the known entries, not from those of this render, so that answers arriving close
  // together do not overwrite each other.
  tell = (entry) => setEntries((known) => [entry, ...known]);
  const address = packagePath({ presentation: { preview: { enabled: true } } });

  // New entries go in front, so the list's keys count from the end: the oldest entry has key 1 and
  // keeps it as others arrive. The input has the request's name as its key, because a default
  // value only counts for a new element.
  return (
    <>
      <header>
        <h1>Preview</h1>
        <select
          aria-label="Request"
          value={name}
          onChange={({ currentTarget }) => setName(currentTarget.value)}
        >
          {Object.keys(REQUESTS).map((request) => (
            <option key={request}>{request}</option>
          ))}
        </select>
        <input key={name} ref={parameters} aria-label="Parameters" defaultValue={REQUESTS[name]} />
        <button
          type="button"
          class="main"
          onClick={() => ask(name, parameters.current?.value ?? '')}
        >
          Ask
        </button>
      </header>
      <main>
        <div class="stage">
          <iframe
            title="Course"
            ref={(frame) => {
              player = frame?.contentWindow ?? null;
            }}
            src={`${address}index_lms_html5.html?StandAlone=true`}
          />
        </div>
        <aside>
          <section class="log">
            <h2>What the player says</h2>
            <ol reversed>
              {entries.map((entry, place) => (
                <li key={entries.length - place} class={entry.hasFailed ? 'refused' : ''}>
                  <div>
                    <b>{entry.name}</b> <FoldedText text={entry.text} />
                  </div>
                </li>
              ))}
            </ol>
          </section>
        </aside>
      </main>
    </>
  );
}

render(<Preview />, document.body);
