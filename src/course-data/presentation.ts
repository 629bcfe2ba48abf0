import type { ActionGroups, ActionRecord } from './actions.ts';
import type { QuizRecord, ScoringRecord } from './questions.ts';
import type { ObjectPath } from './references.ts';
import type { AudioRecord, SlideStub } from './slide.ts';
import type { SlideMapRecord } from './slideMap.ts';
import type { TriggerRecord } from './triggers.ts';
import type { VariableRecord, VariableValue } from './variables.ts';

/** The root document of a course. */
export interface PresentationRecord {
  id: '_player';
  /** Data version: four whole numbers joined by dots. */
  version: string;
  courseId?: string;
  tincanVersion?: string;
  /** The slide, scene or draw that starts the course. */
  entryPoint: ObjectPath;
  resume?: ResumeSettings;
  display: DisplayRecord;
  slideMap: SlideMapRecord;
  scenes: SceneRecord[];
  /** The slides that question-bank draws copy from. */
  slideBank?: { slides?: SlideStub[] };
  scoring?: ScoringRecord;
  variables?: VariableRecord[];
  assetLib?: AssetRecord[];
  /** Audio that plays on across slides. */
  globalaudiolib?: AudioRecord[];
  quizzes?: QuizRecord[];
  timers?: TimerRecord[];
  audioplaylists?: PlaylistRecord[];
  events?: TriggerRecord[];
  actionGroups?: ActionGroups;
  /** Actions that menu entries of type "action" run. */
  actionlinks?: ActionLink[];
  /** Only `displayCaptions` is read. */
  playervars: { name: string; value: VariableValue }[];
  errorMsgs?: { external_interface?: { slideId: ObjectPath; window: string } };
  /** The player runs inside the authoring preview. */
  preview?: { enabled: boolean };
  debugMode?: boolean;
  /** Milliseconds. */
  lessonDuration?: number;
  /** Font faces that the player waits for. */
  fontLib?: { name: string }[];
}

export interface ResumeSettings {
  /** Key of the resume data in the browser's storage. */
  id: string;
  /** Ask the learner first. */
  prompt: boolean;
  /** The slide that asks. */
  slideId?: ObjectPath;
  /** The window that shows it. */
  window?: string;
  /** Keep the resume data in the browser's storage when no reporting channel is there. */
  flashresume?: boolean;
  /** The reporting channel stores and returns resume data. */
  lmsresume?: boolean;
}

export interface DisplayRecord {
  /** Pixels of the authored slides. */
  width: number;
  height: number;
  windows?: WindowRecord[];
}

export interface WindowRecord {
  /** Up to its first "_" the kind: LightboxControlsWnd, LightboxWnd, LightboxTab or MessageWnd. */
  id: string;
  width: number;
  height: number;
}

export interface SceneRecord {
  id: string;
  /** Where a jump to the scene lands. */
  startingSlide?: ObjectPath;
  /** Prompts and messages: not numbered, counted or loaded ahead. */
  isMessageScene?: boolean;
  /** 0 does not count as a scene. */
  sceneNumber?: number;
  slides?: SlideStub[];
  slidedraws?: SlideDrawRecord[];
  variables?: VariableRecord[];
  actionGroups?: ActionGroups;
}

/** Slides drawn from the bank. */
export interface SlideDrawRecord {
  id: string;
  sliderefs: SlideDrawEntry[];
  /** At random; otherwise every entry in order. */
  shuffle?: boolean;
  shufflecount?: number;
  /** Run after the last drawn slide. */
  exitaction?: ActionRecord;
  slideNumberInScene?: number;
  variables?: VariableRecord[];
  actionGroups?: ActionGroups;
}

export interface SlideDrawEntry {
  id: ObjectPath;
  /** Drawn together with the entry before, or after. */
  linkprev?: boolean;
  linknext?: boolean;
  /** Always drawn. */
  shuffleinclude?: boolean;
}

/** A media file of the course. */
export interface AssetRecord {
  id: number;
  /** Relative to the package; the extension gives the type. */
  url: string;
  type?: string;
  /** Pixels. */
  width?: number;
  height?: number;
  /** Added to a picture's place. */
  mobiledx?: number;
  mobiledy?: number;
  /** "animatedgif" starts afresh at every drawing. */
  imageType?: string;
  /** Videos: "youtube" and "swf" do not play. Without it the extension tells. */
  videoType?: string;
  /** Milliseconds. */
  duration?: number;
  /** Address of the caption file. */
  captions?: string;
}

export interface TimerRecord {
  id: string;
  /** Milliseconds. */
  duration: number;
  events?: TriggerRecord[];
}

/** Music over a run of slides. */
export interface PlaylistRecord {
  /** Paths below `_player`. */
  slideids: ObjectPath[];
  /** Files of `presentation_content/`. */
  filenames: string[];
  /** Percent of the player's volume. */
  volume: number;
  loop?: boolean;
}

export interface ActionLink {
  id: string;
  actions: ActionRecord[];
}
