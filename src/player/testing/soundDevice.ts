/** The length of every sound, in seconds. */
const LENGTH = 10;

interface Source {
  url: string;
  /** The device's time at which the sound's own beginning is, was or would have been. */
  begins: number;
  gain: { value: number };
  onended: (() => void) | null;
}

/** What a test hears and does. */
export interface SoundDevice {
  /** Time passes: sounds that come to their end say so. Seconds. */
  pass(seconds: number): void;
  /** What sounds now or waits to begin: its address, and how far it is. "guide.mp3 at 3" */
  playing(): string[];
  volumes(): number[];
  /** Addresses whose data have been asked for. */
  requests: string[];
  /**
   * The server answers: with the data of a sound, while nothing else is said. Without a status the
   * network has failed. All this happens at once, while `isSlow` is not set.
   */
  answer(url: string, status?: number): void;
  isSlow: boolean;
  /** The browser keeps all sound back until the learner has clicked, or no longer does. */
  hold(isHeld: boolean): void;
  /** How many contexts are open. */
  contexts(): number;
}

// The player keeps its context from one test to the next, so there is one device for all.
let now = 0;
const contexts = new Set<EventTarget>();
let state = 'running';
const sources = new Set<Source>();
const waiting = new Map<string, (status: number) => void>();

/** For tests: sounds play on a device of their own, by a clock that the test moves. */
export function soundDevice(): SoundDevice {
  sources.clear();
  waiting.clear();
  state = 'running';

  class Context extends EventTarget {
    constructor() {
      super();
      contexts.add(this);
    }
    get destination() {
      return {};
    }
    get state() {
      return state;
    }
    async resume() {}
    get currentTime() {
      return now;
    }
    async close() {
      contexts.delete(this);
    }
    decodeAudioData(url: string, done: (buffer: object) => void) {
      done({ url, duration: LENGTH });
    }
    createGain() {
      return { gain: { value: 1 }, connect: (to: object) => to, disconnect() {} };
    }
    createOscillator() {
      return { frequency: {}, connect: (to: object) => to, start() {}, stop() {} };
    }
    createBufferSource() {
      const source = { url: '', begins: 0, gain: { value: 1 }, onended: null } as Source;
      const node = {
        buffer: undefined as { url: string } | undefined,
        connect(gain: { gain: Source['gain'] }) {
          source.gain = gain.gain;
        },
        disconnect() {},
        start(when: number, offset: number) {
          source.url = node.buffer?.url ?? '';
          source.begins = when - offset;
          sources.add(source);
        },
        stop: () => sources.delete(source),
        set onended(handler: (() => void) | null) {
          source.onended = handler;
        },
      };
      return node;
    }
  }

  class Request {
    url = '';
    status = 200;
    response: unknown;
    onload?: () => void;
    onerror?: () => void;
    onloadend?: () => void;
    open(_method: string, url: string) {
      this.url = url;
    }
    send() {
      device.requests.push(this.url);
      waiting.set(this.url, (status) => {
        this.status = status;
        this.response = this.url;
        if (status) this.onload?.();
        else this.onerror?.();
        this.onloadend?.();
      });
      if (!device.isSlow) device.answer(this.url);
    }
    abort() {
      waiting.delete(this.url);
    }
  }

  const device: SoundDevice = {
    requests: [],
    isSlow: false,
    hold(isHeld) {
      state = isHeld ? 'suspended' : 'running';
      for (const context of contexts) context.dispatchEvent(new Event('statechange'));
    },
    contexts: () => contexts.size,
    pass(seconds) {
      now += seconds;
      for (const source of [...sources]) {
        if (now - source.begins < LENGTH) continue;
        sources.delete(source);
        source.onended?.();
      }
    },
    playing: () =>
      [...sources].map(({ url, begins }) => `${url} at ${Number((now - begins).toFixed(2))}`),
    volumes: () => [...sources].map(({ gain }) => Number(gain.value.toFixed(2))),
    answer(url, status = 200) {
      const settle = waiting.get(url);
      waiting.delete(url);
      settle?.(status);
    },
  };
  Object.assign(globalThis, { AudioContext: Context, XMLHttpRequest: Request });
  return device;
}
