// @vitest-environment happy-dom
import { beforeAll, expect, it } from 'vitest';
import { loadLayer } from '../testing/loadLayer.ts';

beforeAll(loadLayer);

// Thousandths are cut, not rounded: 3,723,456 ms ends in 3.45 seconds. A month is 730.5 hours and
// a year twelve of those. Past 9999 hours, the CMI form puts the rest into minutes and seconds up
// to 99, and a longer time stays at 9999:99:99.99.
it.each([
  [3_723_456, '0001:02:03.45', 'PT1H2M3.45S'],
  [1_050, '0000:00:01.05', 'PT1.05S'],
  [1_500, '0000:00:01.50', 'PT1.50S'],
  [9, '0000:00:00.00', 'PT0S'],
  [90_061_010, '0025:01:01.01', 'P1DT1H1M1.01S'],
  [2_629_800_000, '0730:30:00.00', 'P1M'],
  [31_557_600_000, '8766:00:00.00', 'P1Y'],
  [36_002_400_000, '9999:99:60.00', 'P1Y1M21DT10M'],
  [40_000_000_000, '9999:99:99.99', 'P1Y3M6DT9H36M40S'],
])('writes %i ms as %s and %s', (ms, cmi, iso) => {
  expect(ConvertMilliSecondsToSCORMTime(ms)).toBe(cmi);
  expect(ConvertMilliSecondsIntoSCORM2004Time(ms)).toBe(iso);
  expect(IsValidCMITimeSpan(cmi) && IsValidIso8601TimeSpan(iso)).toBe(true);
});

it('leaves out the fraction where it is not wanted', () => {
  expect(ConvertMilliSecondsToSCORMTime(1_050, false)).toBe('0000:00:01');
});

it('reads back every hundredth of a second that it has written', () => {
  // The times around 10,000 hours matter most: 36,001,234,560 ms needs 80 minutes beside 9999
  // hours.
  const times = [0, 2_010, 59_990, 3_599_990, 35_999_999_990, 36_001_234_560, MAX_CMI_TIME];
  // Each step grows by about 10/7 and stays a multiple of 10, as both forms hold hundredths: 10,
  // 20, 30, 50, 80.
  for (let ms = 10; ms < MAX_CMI_TIME; ms = Math.ceil(ms / 7) * 10) times.push(ms);
  const cmi = times.map((ms) => ConvertCMITimeSpanToMS(ConvertMilliSecondsToSCORMTime(ms)));
  const iso = times.map((ms) => ConvertScorm2004TimeToMS(ConvertMilliSecondsIntoSCORM2004Time(ms)));
  expect(cmi).toEqual(times);
  expect(iso).toEqual(times);
});

// M means months before the T and minutes after it. Of two hour figures the later counts, and a
// fraction counts for seconds but not for hours.
it.each([
  ['P1M', 2_629_800_000],
  ['PT1M', 60_000],
  ['P1DT12H', 129_600_000],
  ['PT0.5S', 500],
  ['PT1H2H', 7_200_000],
  ['PT1.5H', 3_600_000],
  ['PTHS', 0],
  ['', 0],
])('reads "%s" as %i ms', (span, ms) => {
  expect(ConvertScorm2004TimeToMS(span)).toBe(ms);
});

it('reads spans as LMSs write them, and reports what is none', () => {
  expect(ConvertCMITimeSpanToMS('1:2:3')).toBe(3_723_000);
  expect(ConvertCMITimeSpanToMS('0000:99:99')).toBe(6_039_000);
  // What cannot be read gives 0, the same as an empty span, so the error is what tells them apart.
  expect(ConvertCMITimeSpanToMS('an hour')).toBe(0);
  expect(GetLastErrorDesc()).toMatch(/^LMS ERROR - Invalid time span/);
  expect(['P0S', 'PT1.234S', 'pt1s', '1H'].filter(IsValidIso8601TimeSpan)).toEqual([]);
});

it('writes moments in local time', () => {
  // Date counts months from 0, so 2 is March. The 400 ms do not reach the stamp.
  const moment = new Date(2031, 2, 5, 7, 8, 9, 400);
  const stamp = ConvertDateToIso8601TimeStamp(moment);
  expect(stamp).toBe('2031-03-05T07:08:09');
  expect(ConvertIso8601TimeStampToDate(stamp)).toEqual(new Date(2031, 2, 5, 7, 8, 9));
  expect(ConvertIso8601TimeStampToDate(`${stamp}Z`).getTime()).toBeNaN();
  expect(ConvertIso8601TimeStampToDate('2031-03-05').getTime()).toBeNaN();
  expect(ConvertDateToCMIDate(moment)).toBe('2031/03/05');
  expect(ConvertDateToCMITime(moment)).toBe('07:08:09');
});
