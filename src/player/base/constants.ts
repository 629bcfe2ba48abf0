/** The heads and fixed segments of object paths. */
export const refs = Object.freeze({
  PLAYER: '_player',
  FRAME: '_frame',
  PARENT: '_parent',
  CURRENT_SLIDE: '_currentSlide',
  CHILDREN: '_children',
  SELF: '_this',
  CHOICES: 'choices',
  STMTS: 'statements',
  PLAYER_VARS: '_playerVars',
});

export const math = Object.freeze({
  TO_RADIANS: Math.PI / 180,
  TO_DEGREES: 180 / Math.PI,
});

export const PATH_DELIMITER = '.';
