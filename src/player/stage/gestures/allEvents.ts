// The pointer gestures. An object hears them in this order: a double click comes before the
// release that it consists of, and a press before what a release may do.
import './newPress.ts';
import './plainTaps.ts';
import './doubleclick.ts';
import './press.ts';
import './release.ts';
import './rightpress.ts';
import './rightrelease.ts';
import './rollover.ts';
import './rollout.ts';
import './clickoutsideobjects.ts';
import './clickoutside.ts';
import './releaseoutside.ts';
