import * as dom from '../../view/dom/dom.ts';

/** Pixels that a finger may slip in a tap. */
const TAP_DISTANCE = 10;

// A tap beside a field leaves it, before what is tapped asks for the text.
dom.on(
  document,
  'touchend',
  (event) => {
    const target = event.target as Element;
    const isBeside = target.closest?.('.slide') && !dom.isInput(target);
    if (isBeside && dom.isTap(event, TAP_DISTANCE)) dom.leaveField();
  },
  true,
);
