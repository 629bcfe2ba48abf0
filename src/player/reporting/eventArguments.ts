import type { Statement } from './remote/xapiStatements.ts';

declare module '../base/eventArguments.ts' {
  interface EventArguments {
    /** For a host that passes it on to a record store. */
    'tincan:statement': [statement: Statement];
  }
}
