/** Reads and tests values that come as text: from the launch address, the course or the LMS. */

/** The value of a key in a query such as location.search, in any case; the empty text without one. */
function GetQueryStringValue(strKey: string, strQuery: string): string {
  const strPairs = strQuery.substring(1);
  return (
    SearchQueryStringPairs(strPairs.split('&'), strKey) ??
    // Some LMSs add "?name=value" to an address that has a "?" already.
    SearchQueryStringPairs(strPairs.split(/[?&]/), strKey) ??
    ''
  );
}

function SearchQueryStringPairs(aryPairs: string[], strKey: string): string | undefined {
  for (const strPair of aryPairs) {
    const intEqualSign = strPair.indexOf('=');
    if (intEqualSign < 0 || !EqualsIgnoreCase(strPair.slice(0, intEqualSign), strKey)) continue;
    return unescape(strPair.slice(intEqualSign + 1).replace(/\+/g, ' '));
  }
}

/** True for "true" and whatever else begins with a "t", and for 1 and -1. */
function ConvertStringToBoolean(value: unknown): boolean {
  const strValue = String(value);
  return /^t/i.test(strValue) || Math.abs(Number.parseInt(strValue, 10)) === 1;
}

function EqualsIgnoreCase(value1: unknown, value2: unknown): boolean {
  return String(value1).toLowerCase() === String(value2).toLowerCase();
}

/** A whole number. The empty text and a lone "-" pass too, so look at what they read as. */
function ValidInteger(value: unknown): boolean {
  return /^-?\d*$/.test(String(value));
}

function IsValidDecimal(value: unknown): boolean {
  return /^-?(\d+\.?\d*|\.\d+)$/.test(String(value));
}

function IsAlphaNumeric(value: unknown): boolean {
  return /\w/.test(String(value));
}

function Trim(value: unknown): string {
  return String(value).trim();
}

function LTrim(value: unknown): string {
  return String(value).trimStart();
}

function RTrim(value: unknown): string {
  return String(value).trimEnd();
}

/** At most so many characters. Many servers refuse half of one that takes two, such as an emoji. */
function CutText(value: unknown, intLength: number): string {
  return String(value)
    .slice(0, intLength)
    .replace(/[\uD800-\uDBFF]$/, '');
}

function OnOneLine(value: unknown): string {
  return String(value).replace(/[\r\n]+/g, ' ');
}

/** Exactly so many characters: a number that is longer loses its end. */
function ZeroPad(number: number | string, intWidth: number): string {
  return String(number).padStart(intWidth, '0').slice(0, intWidth);
}

function RoundToPrecision(number: number | string, intPlaces: number): number {
  const intFactor = 10 ** intPlaces;
  return Math.round(Number.parseFloat(String(number)) * intFactor) / intFactor;
}

function IsAbsoluteUrl(strUrl: string | null | undefined): boolean {
  return /^https?:\/\//.test(strUrl ?? '');
}

/** "a/b/page.html" gives "b/page.html". */
function GetLastDirAndPageName(strUrl: string): string {
  return strUrl.replace(/^\//, '').split('/').slice(-2).join('/');
}

/** LMSs name a learner "Rivera, Ana"; this gives "Ana Rivera". */
function ReverseNameSequence(strName: string): string {
  const [strLastName, ...rest] = (strName || 'Not Found, Learner Name').split(',');
  return rest.length === 0 ? strName : `${Trim(rest.join(','))} ${Trim(strLastName)}`;
}

/** NaN for what is no whole number. */
function ReadInteger(value: unknown): number {
  return ValidInteger(value) ? Number.parseInt(String(value), 10) : Number.NaN;
}

/** Constants may come as text. */
function IsOneOf(value: unknown, aryConstants: number[]): boolean {
  return aryConstants.map(String).includes(String(value));
}

/** The word that a standard has for one of our codes. */
function WordFor(intCode: number, words: Record<string, number>): string | undefined {
  return Object.keys(words).find((strWord) => words[strWord] === intCode);
}
