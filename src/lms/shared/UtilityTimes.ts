/**
 * Times as the standards write them. SCORM 1.2 and AICC write a span as "0001:02:03.45", SCORM 2004
 * as "PT1H2M3.45S". Dates and times of day are local.
 */

var MS_PER_SECOND = 1000;
var MS_PER_MINUTE = 60 * MS_PER_SECOND;
var MS_PER_HOUR = 60 * MS_PER_MINUTE;
var MS_PER_DAY = 24 * MS_PER_HOUR;
/** The average: four years have 48 months and 1461 days. */
var MS_PER_MONTH = ((4 * 365 + 1) / 48) * MS_PER_DAY;
/**
 * Twelve average months of 30.4375 days make 365.25 days, or 31557600000 ms. Reader and writer of
 * SCORM 2004 spans share these sizes, so a span written with years or months reads back to the
 * same length.
 */
var MS_PER_YEAR = 12 * MS_PER_MONTH;

/**
 * Minutes and seconds may run past 59: "0000:90:00" passes and counts as 5400000 ms. The hours
 * need one to four digits.
 */
function IsValidCMITimeSpan(strSpan: string): boolean {
  return /^\d{1,4}:\d{1,2}:\d{1,2}(.\d{1,2})?$/.test(strSpan);
}

/**
 * A span that fails the test sets the error and gives 0, so the result alone does not tell a bad
 * span from an empty one.
 */
function ConvertCMITimeSpanToMS(strSpan: string): number {
  if (!IsValidCMITimeSpan(strSpan)) {
    SetErrorInfo(
      ERROR_INVALID_NUMBER,
      'LMS ERROR - Invalid time span passed to ConvertCMITimeSpanToMS, please contact technical support',
    );
    return 0;
  }
  // map also hands over the index as a second argument. parseFloat ignores it, while parseInt
  // would take it as the radix. The seconds keep their fraction.
  const [intHours = 0, intMinutes = 0, fltSeconds = 0] = strSpan.split(':').map(Number.parseFloat);
  return Math.round(
    intHours * MS_PER_HOUR + intMinutes * MS_PER_MINUTE + fltSeconds * MS_PER_SECOND,
  );
}

/**
 * Works from the largest unit down, each step taking from what the one before has left. 3723450 ms
 * gives 1 hour, 2 minutes, 3 seconds and 45 hundredths: "0001:02:03.45". What is smaller than the
 * last unit written is dropped, not rounded.
 */
function ConvertMilliSecondsToSCORMTime(
  intMilliseconds: number,
  blnIncludeFraction = true,
): string {
  let intLeft = Math.min(intMilliseconds, MAX_CMI_TIME);
  // Changes intLeft, so the calls must stay in order of size. intMost keeps a count within its
  // width, because ZeroPad would cut the end off a longer number and turn 12345 hours into 1234.
  const Take = (intUnit: number, intMost: number) => {
    const intCount = Math.min(Math.floor(intLeft / intUnit), intMost);
    intLeft -= intCount * intUnit;
    return intCount;
  };
  // Once the hours are full, minutes and seconds go on to 99.
  const strHours = ZeroPad(Take(MS_PER_HOUR, 9999), 4);
  const strMinutes = ZeroPad(Take(MS_PER_MINUTE, 99), 2);
  const strSeconds = ZeroPad(Take(MS_PER_SECOND, 99), 2);
  const strHundredths = blnIncludeFraction ? `.${ZeroPad(Take(10, 99), 2)}` : '';
  return `${strHours}:${strMinutes}:${strSeconds}${strHundredths}`;
}

/**
 * Each part is optional but their order is fixed, so a bare "P" or "PT" passes too.
 */
function IsValidIso8601TimeSpan(strSpan: string): boolean {
  return /^P(\d+Y)?(\d+M)?(\d+D)?(T(\d+H)?(\d+M)?(\d+(.\d{1,2})?S)?)?$/.test(strSpan);
}

function IsIso8601SectionDelimiter(strText: string): boolean {
  return /[PYMDTHS]/.test(strText);
}

/**
 * Reads the span character by character: digits gather in strNumber until a letter says what they
 * count. "PT1H2M3.45S" adds 3600000, 120000 and 3450 to 3723450 ms. It does not test the span
 * first; text without any unit letter gives 0.
 */
function ConvertScorm2004TimeToMS(strSpan: string): number {
  // Made anew for each call, because the loop changes the meaning of M.
  const units: Record<string, number> = {
    Y: MS_PER_YEAR,
    M: MS_PER_MONTH,
    D: MS_PER_DAY,
    H: MS_PER_HOUR,
    S: MS_PER_SECOND,
  };
  // Keyed by the size of the unit, not its letter, so months and minutes stay apart. A unit that
  // comes twice counts with its last number.
  const countByUnit = new Map<number, number>();
  let strNumber = '';
  for (const strCharacter of strSpan.slice(1)) {
    if (!IsIso8601SectionDelimiter(strCharacter)) {
      strNumber += strCharacter;
      continue;
    }
    const intUnit = units[strCharacter];
    const fltCount = Number.parseFloat(strNumber) || 0;
    // Before the T an M means months, after it minutes. T itself has no size and adds nothing.
    if (strCharacter === 'T') units.M = MS_PER_MINUTE;
    else if (intUnit)
      countByUnit.set(intUnit, strCharacter === 'S' ? fltCount : Math.trunc(fltCount));
    strNumber = '';
  }
  return Math.round([...countByUnit].reduce((total, [unit, count]) => total + unit * count, 0));
}

/**
 * The same descent as for SCORM 1.2, but without a cap, and units that come to nothing are left
 * out. 3723450 gives "PT1H2M3.45S", and a whole day gives "P1D".
 */
function ConvertMilliSecondsIntoSCORM2004Time(intMilliseconds: number): string {
  let intLeft = intMilliseconds;
  const Take = (intUnit: number, strDesignator: string) => {
    const intCount = Math.floor(intLeft / intUnit);
    intLeft -= intCount * intUnit;
    return intCount === 0 ? '' : intCount + strDesignator;
  };
  const strDate = Take(MS_PER_YEAR, 'Y') + Take(MS_PER_MONTH, 'M') + Take(MS_PER_DAY, 'D');
  // This M is told from the months only by the T that is put before the time below.
  const strHoursAndMinutes = Take(MS_PER_HOUR, 'H') + Take(MS_PER_MINUTE, 'M');
  const intHundredths = Math.floor(intLeft / 10);
  const strSeconds = intHundredths === 0 ? '' : `${WriteHundredths(intHundredths)}S`;
  const strTime = strHoursAndMinutes + strSeconds;
  // Less than 10 ms leaves no part at all, and the span still needs one.
  if (strDate + strTime === '') return 'PT0S';
  return `P${strDate}${strTime && `T${strTime}`}`;
}

/** 150 gives "1.50", 200 gives "2". */
function WriteHundredths(intHundredths: number): string {
  // Padded so that 105 becomes "1.05" and not "1.5".
  const intRest = intHundredths % 100;
  return Math.floor(intHundredths / 100) + (intRest === 0 ? '' : `.${ZeroPad(intRest, 2)}`);
}

function ConvertDateToIso8601TimeStamp(dtm: Date): string {
  // getMonth counts from 0, so March is 2 and is written "03".
  const strDay = `${ZeroPad(dtm.getMonth() + 1, 2)}-${ZeroPad(dtm.getDate(), 2)}`;
  return `${dtm.getFullYear()}-${strDay}T${ConvertDateToCMITime(dtm)}`;
}

/** An invalid date, which is neither before nor after any other, when the text is no time stamp. */
function ConvertIso8601TimeStampToDate(strStamp: string): Date {
  // "2031-03-05T07:08:00" falls into six numbers. A piece that is missing or no number becomes
  // NaN, which makes the whole date invalid.
  const [year = Number.NaN, month = Number.NaN, day = Number.NaN, ...time] = strStamp
    .split(/[:T-]/)
    .map(Number);
  // A day without a time ends up invalid here rather than as midnight.
  const [hours = Number.NaN, minutes = Number.NaN, seconds = Number.NaN] = time;
  return new Date(year, month - 1, day, hours, minutes, seconds);
}

function ConvertDateToCMIDate(dtm: Date): string {
  const strDay = `${ZeroPad(dtm.getMonth() + 1, 2)}/${ZeroPad(dtm.getDate(), 2)}`;
  return `${ZeroPad(dtm.getFullYear(), 4)}/${strDay}`;
}

function ConvertDateToCMITime(dtm: Date): string {
  return [dtm.getHours(), dtm.getMinutes(), dtm.getSeconds()]
    .map((intPart) => ZeroPad(intPart, 2))
    .join(':');
}
