import { throwError } from '../../base/errorManager.ts';
import { Chunk } from '../resumeText/Chunk.ts';
import type { Presentation } from '../scenes/Presentation.ts';
import type { Scene } from '../scenes/Scene.ts';
import type { SlideWindow } from '../windows/SlideWindow.ts';
import { readResumeString, writeResumeString } from './resumeString.ts';
import { shortenResumeString } from './shortenResumeString.ts';
import { ViewedContent } from './ViewedContent.ts';
import { readWindows, type StoredWindow, writeWindows } from './windowsRecord.ts';

/** The course as it is kept. Only the scenes that have changed are written anew. */
export class CourseRecord {
  readonly viewed: ViewedContent;
  /** The record of each scene, in a chunk. */
  private readonly scenes: string[];
  /** They still have the records of an earlier launch, perhaps of an earlier build. */
  private restored: Scene[] = [];

  constructor(private readonly presentation: Presentation) {
    this.viewed = new ViewedContent(presentation);
    this.scenes = presentation.scenes().map(() => Chunk.create(''));
  }

  file(...changed: Scene[]): void {
    for (const scene of [...changed, ...this.restored.splice(0)]) {
      this.scenes[scene.index()] = Chunk.create(scene.getResumeData());
    }
  }

  write(
    windows: readonly SlideWindow[],
    scenes: readonly string[] = this.scenes,
    steps?: number,
    longestText?: number,
  ): string {
    const { presentation, viewed } = this;
    const fields = {
      viewedSlides: viewed.writeSlides(),
      windows: writeWindows(windows, presentation.display().windows(), steps),
      viewedLinks: viewed.writeLinks(),
    };
    return writeResumeString(fields, scenes, presentation, longestText);
  }

  /** In no more than so many characters. */
  writeShort(windows: readonly SlideWindow[], length: number): string {
    const slides = this.presentation.getFlatSlides();
    return shortenResumeString(length, slides, (steps, forgotten, longestText) => {
      const scenes = this.presentation
        .scenes()
        .map((scene) => Chunk.create(scene.getResumeData(forgotten)));
      return Chunk.packData(this.write(windows, scenes, steps, longestText));
    });
  }

  /** Gives the windows to open. Whatever is wrong with the text, the course starts. */
  restore(text: string): StoredWindow[] {
    const { presentation, viewed } = this;
    try {
      const fields = readResumeString(text, presentation);
      presentation.variables().setResumeData(fields.variables);
      presentation.scenes().forEach((scene, place) => {
        const record = fields.scenes[place];
        if (!record) return;
        scene.setResumeData(record);
        this.scenes[place] = Chunk.create(record);
        this.restored.push(scene);
      });
      presentation.createSlideIndices();
      for (const slide of viewed.readSlides(fields.viewedSlides)) {
        presentation.scoring().incrementViewed(slide);
        slide.prop('Viewed', true);
      }
      // The quizzes count what the learner has seen, and tell the course's result at once.
      for (const slide of presentation.getFlatSlides()) slide.restoreViewedQuestions();
      presentation.quizzes().forEach((quiz, place) => {
        quiz.setResumeData(fields.quizzes[place] ?? '');
      });
      presentation.timers().forEach((timer, place) => {
        timer.setResumeData(fields.timers[place] ?? '');
      });
      viewed.readLinks(fields.viewedLinks);
      return readWindows(fields.windows, presentation.display().windows());
    } catch (error) {
      report('not all came back, the course starts anyway:', error);
      return [];
    }
  }

  /** The learner starts over. Links of the menu that they have opened stay marked. */
  clear(): void {
    for (const slide of this.presentation.getFlatSlides()) slide.startOver();
    for (const scene of this.presentation.scenes()) {
      scene.clearResumeData();
      this.file(scene);
    }
    this.viewed.clearSlides();
  }
}

const report = throwError('CourseRecord', 'restore');
