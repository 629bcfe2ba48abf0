/** Not built yet: the link to a course that shows this one as a web object. Nothing is sent. */
export const webObjectHelper = {
  /** Will keep the resume data with the slide that shows this course. */
  getResumer: <T>(storage: T): T => storage,

  triggerHostEvent(_eventName: string): void {},
};
