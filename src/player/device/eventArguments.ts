/**
 * Adds the argument lists of the detection events to the shared interface.
 */
declare module '../base/eventArguments.ts' {
  interface EventArguments {
    'detection:orientationChange': [{ orientation: 'portrait' | 'landscape' }];
    'detection:visibilityhidden': [];
    'detection:visibilityshown': [];
  }
}

export {};
