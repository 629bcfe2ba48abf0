import { Observable } from './Observable.ts';

/** The bus by which modules that do not know each other meet. */
export const pubSub = new Observable();
