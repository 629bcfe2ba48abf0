/*
 * Opens the course's media folder once, for the modules that take pictures and sound from it.
 */
import { join } from 'node:path';
import { openMediaFolder } from '../tools/course/media.ts';

/**
 * Modules that import this wait until the folder is open, so they can ask for assets without
 * awaiting. The path starts from this module, not from the working directory.
 */
export const media = await openMediaFolder(join(import.meta.dirname, 'media'));
