/*
 * Puts the device detector's findings on the window for later scripts to adjust.
 */
import isMobile from 'ismobilejs';
import { page } from './page.ts';

page.isMobile = isMobile();
