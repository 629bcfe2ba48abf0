/*
 * Shows the launch options and turns each choice into a new page address. Nothing is kept here:
 * the page loads again, reads its options from that address and hands them back in. The two
 * buttons leave the address alone and call the page's own functions instead.
 */
import { frameVariants } from '../frameVariants.ts';
import { type LaunchOptions, lmsPath } from './launchOptions.ts';
import { peer, peers } from './testLms.ts';

interface Props {
  options: LaunchOptions;
  onLaunch(): void;
  onStartAfresh(): void;
}

/** Options stand in the page's address, so a choice loads the page anew. */
export function Controls({ options, onLaunch, onStartAfresh }: Props) {
  const choose = (changes: Partial<LaunchOptions>) => {
    // Each standard has troubles of its own.
    const trouble = changes.standard ? 'none' : options.trouble;
    // The order matters: a newly chosen trouble comes last and wins over the one worked out above.
    // Choosing the standard "AICC" gives "none", choosing the trouble "HTTP 500" keeps the
    // standard and sets just that.
    location.assign(lmsPath({ ...options, trouble, ...changes }));
  };

  // Serves the options whose values are words. The keys of the choices go into the address, their
  // texts are what one reads. A yes or no, such as isStrict, needs the checkbox below.
  const select = <Name extends 'standard' | 'place' | 'screen' | 'frame' | 'mode' | 'trouble'>(
    name: Name,
    label: string,
    choices: Record<string, string>,
  ) => (
    <label>
      {label}
      <select onChange={(event) => choose({ [name]: event.currentTarget.value })}>
        {Object.entries(choices).map(([value, text]) => (
          <option key={value} value={value} selected={value === options[name]}>
            {text}
          </option>
        ))}
      </select>
    </label>
  );

  return (
    <header>
      <h1>Test LMS</h1>
      {select('standard', 'Standard', sameText(Object.keys(peers)))}
      {select('place', 'Opens in', {
        frame: 'this page',
        window: 'a new window',
        nested: 'nested frames',
      })}
      {select('screen', 'Screen', {
        window: 'as it comes',
        phone: 'phone',
        'turned phone': 'phone, turned',
      })}
      {select('frame', 'Frame', sameText(['as authored', ...Object.keys(frameVariants)]))}
      {select('mode', 'Mode', sameText(['normal', 'browse', 'review']))}
      {select('trouble', 'Trouble', sameText(['none', ...peer.troubles]))}
      <label title="Takes of an answer only what the standard allows, and has no data buckets">
        <input
          type="checkbox"
          checked={options.isStrict}
          onChange={(event) => choose({ isStrict: event.currentTarget.checked })}
        />
        Strict
      </label>
      <span class="buttons">
        <button type="button" onClick={onStartAfresh} title="Forgets the learner and the log">
          Start afresh
        </button>
        <button type="button" class="main" onClick={onLaunch} title="The learner comes back">
          Launch again
        </button>
      </span>
    </header>
  );
}

/**
 * For choices whose value can be read as it stands: "browse" becomes both key and text.
 */
function sameText(values: string[]): Record<string, string> {
  return Object.fromEntries(values.map((value) => [value, value]));
}
