import type {
  ActionGroups,
  ActionLink,
  AudioRecord,
  FrameRecord,
  PlaylistRecord,
  QuizRecord,
  ResumeSettings,
  ScoringRecord,
  SlideDrawEntry,
  SlideDrawRecord,
  TimerRecord,
  TriggerRecord,
  VariableRecord,
  WindowRecord,
} from '../../src/course-data/index.ts';
import type { FontFace } from './fonts.ts';
import type { MediaFolder } from './media.ts';
import type { Slide } from './slide.ts';

export const ATTACHMENTS = 'vesk_content/attachments';

/** A course as its folder describes it. The builder makes the published files of it. */
export interface Course {
  /** Eleven letters and digits. */
  id: string;
  /** The id of the authoring project. */
  projectId: string;
  title: string;
  /** In which voices speak, such as "en-US". */
  language: string;
  description: string;
  author: string;
  /** Data version: four whole numbers joined by dots. */
  version: string;
  /** While you look for a fault: the player says more in the browser's console. */
  debugMode?: boolean;
  /** Pixels of the authored slides. */
  stage: { width: number; height: number };
  /** The fonts of the slides' texts. */
  fonts: FontFace[];
  /** The font of the player's frame. */
  frameFont: { family: string; regular: FontFace; bold: FontFace };
  colours: FrameColours;
  /** Other colours for the frame, by the name that a layout gives as its `colorscheme`. */
  schemes?: Record<string, FrameColours>;
  /** The menu, the search index and the notes are made from the slides. */
  frame: Omit<FrameRecord, 'navData' | 'notesData'>;
  /** The slide that starts the course. */
  start: string;
  scenes: Scene[];
  /** Prompts, which show in the message window. */
  messages: Slide[];
  media: MediaFolder;
  /** A folder of files that learners can take along; they come to `ATTACHMENTS` in the package. */
  attachments?: string;
  /** A folder of web pages that slides show. */
  pages?: string;
  /** Courses that play inside this one, by their folders in the package. */
  innerCourses?: Record<string, Course>;
  /** A JPEG of the course's folder. */
  thumbnail: string;
  windows: WindowRecord[];
  variables?: VariableRecord[];
  scoring: ScoringRecord;
  resume: ResumeSettings;
  events?: TriggerRecord[];
  actionGroups?: ActionGroups;
  actionlinks?: ActionLink[];
  quizzes?: Quiz[];
  timers?: TimerRecord[];
  /** Audio that plays on across slides. */
  globalaudiolib?: AudioRecord[];
  /** Slides by their names, and files of the media folder. */
  audioplaylists?: PlaylistRecord[];
}

export interface Scene {
  /** A name that references may use. */
  name: string;
  title: string;
  slides: Slide[];
  /** Further slides, which stand between those. */
  draws?: Draw[];
}

/** Some slides of many, and others for each try. */
export interface Draw
  extends Pick<SlideDrawRecord, 'shuffle' | 'shufflecount' | 'variables' | 'actionGroups'> {
  name: string;
  /** The slide of the scene that they come after. */
  after: string;
  bank: ({ slide: Slide } & Omit<SlideDrawEntry, 'id'>)[];
  /** Where the last of them leads. */
  next: string;
}

export interface Quiz extends Omit<QuizRecord, 'sliderefs'> {
  /** Names of slides and draws. */
  slides: string[];
}

/** The colours of the player's frame, each "#RRGGBB". */
export interface FrameColours {
  /** Behind everything. */
  page: string;
  /** Bars, sidebar and panels. */
  surface: string;
  /** What stands out from a surface: a hovered entry, an input. */
  raised: string;
  line: string;
  text: string;
  /** Hints and viewed entries. */
  mutedText: string;
  /** What is current or asks to be pressed. */
  accent: string;
  accentText: string;
  /** What must be seen to be used but is no text: the track of a slider, the edge of a field. */
  control: string;
}
