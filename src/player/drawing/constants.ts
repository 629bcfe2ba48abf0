/** Node sets of the vector path library are named by prefix, delimiter and number. */
export const SVG_NODE_PREFIX = 'commandset';
export const NODE_DELIMITER = '-';

export const XMLNS = 'http://www.w3.org/2000/svg';
