import { BaseCollection } from '../base/BaseCollection.ts';

/** The music over runs of slides. Not built yet: it keeps its records. */
export class AudioPlaylists extends BaseCollection {}
