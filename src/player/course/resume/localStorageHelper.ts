import { warn } from '../../base/errorManager.ts';
import { Deferred } from '../../base/vow.ts';
import { cookieStorage } from './cookieStorage.ts';
import type { ResumeStorage } from './resumeStorage.ts';

const settled = (text: string | null) =>
  new Deferred<[string?]>().resolve(text ?? undefined).promise();

const browserStorage: ResumeStorage = {
  setResumer() {},
  getItem: (id) => settled(localStorage.getItem(id)),
  setItem(id, text) {
    try {
      if (localStorage.getItem(id) === text) return;
      localStorage.setItem(id, text);
    } catch (error) {
      warn('localStorageHelper', 'setItem', 'progress not saved:', error);
    }
  },
};

/** The resume data in this browser, for a course without an LMS. */
export const localStorageHelper = {
  /** The learner may have blocked it, and in some apps there is none. Only a reading tells. */
  hasStorage(): boolean {
    try {
      localStorage.getItem('');
      return true;
    } catch {
      return false;
    }
  },

  getStorage: (): ResumeStorage =>
    localStorageHelper.hasStorage() ? browserStorage : cookieStorage,
};
