import type { Detection } from './detect.ts';
import { detection } from './detection.ts';

type Formatter = (url: string) => string;

/** Internet Explorer needs whole addresses for the files of a package opened from the disk. */
export function srcUrlFormatter(
  { isFileProtocol, isIE, isIE10 }: Pick<Detection, 'isFileProtocol' | 'isIE' | 'isIE10'>,
  origin: () => string = () => location.origin,
): Formatter {
  if (!isFileProtocol() || !isIE()) return (url) => url;
  return (url) => (isIE10() ? 'file://' : origin()) + url;
}

export const formatSrcUrl = srcUrlFormatter(detection);
