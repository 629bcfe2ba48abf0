/*
 * Strips the tags from markup on mobile devices and returns it unchanged elsewhere.
 */
import { stripTags } from '../base/utils.ts';
import { detection } from './detection.ts';

export const stripTagsMobile = (markup: string): string =>
  detection.isMobile ? stripTags(markup) : markup;
