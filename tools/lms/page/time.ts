/** Of a time span as the standards write it: "01:02:03.5" or "PT1H2M3.5S". */
export function readSeconds(span = ''): number {
  const iso = /^PT?(?:(\d+)H)?(?:(\d+)M)?(?:([\d.]+)S)?$/.exec(span);
  const parts = iso ? iso.slice(1) : span.split(':');
  return parts.reduce((sum, part) => sum * 60 + Number(part ?? 0), 0);
}

/** "3:05", or "1:03:05" from an hour on. */
export function clockTime(seconds: number): string {
  const whole = Math.floor(seconds);
  const parts = [Math.floor(whole / 60) % 60, whole % 60];
  if (whole >= 3600) parts.unshift(Math.floor(whole / 3600));
  return parts.map((part, index) => String(part).padStart(index > 0 ? 2 : 1, '0')).join(':');
}
