/*
 * Posts 'loaded' to the parent window, with this page's hash as id.
 */
import { tellPlayer } from './tellPlayer.ts';

tellPlayer('loaded');
