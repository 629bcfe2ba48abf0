/** Not built yet: the link to a course that shows this one as a web object. Nothing is sent. */
export const webObjectHelper = {
  triggerHostEvent(_eventName: string): void {},
};
