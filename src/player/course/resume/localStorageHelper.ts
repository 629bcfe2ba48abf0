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
  /** Asking alone may fail, where the learner has blocked storage. */
  hasStorage(): boolean {
    try {
      return 'vInterfaceObject' in globalThis || globalThis.localStorage !== undefined;
    } catch {
      return false;
    }
  },

  getStorage: (): ResumeStorage =>
    localStorageHelper.hasStorage() ? browserStorage : cookieStorage,
};
