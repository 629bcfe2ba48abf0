/** What the learner prefers, as the LMS keeps it for all courses. */

var GetAudioPlayPreference = PassOn('GetAudioPlayPreference', PREFERENCE_DEFAULT);
/**
 * Without a session, volume and speed count as full, so a course that asks too early still plays
 * normally.
 */
var GetAudioVolumePreference = PassOn('GetAudioVolumePreference', 100);
var GetLanguagePreference = PassOn('GetLanguagePreference', '');
var SetLanguagePreference = PassOn('SetLanguagePreference', false);
var GetSpeedPreference = PassOn('GetSpeedPreference', 100);
var GetTextPreference = PassOn('GetTextPreference', false);

var SetAudioPreference = SessionOperation(
  'SetAudioPreference',
  false,
  (lms, PlayPreference: number, intPercentOfMaxVolume: number) => {
    // PREFERENCE_DEFAULT is missing here, unlike in SetTextPreference: 0 is refused, while -1 and
    // 1 pass, also as text such as "1".
    if (!IsOneOf(PlayPreference, [PREFERENCE_OFF, PREFERENCE_ON])) {
      return Refuse(
        ERROR_INVALID_PREFERENCE,
        `Invalid PlayPreference passed to SetAudioPreference, PlayPreference=${PlayPreference}`,
      );
    }
    // The percentage must be valid even when the sound is turned off. Volume starts at 1, so 0 is
    // refused; silence is asked for with PREFERENCE_OFF.
    const intPercent = ReadPercent(
      intPercentOfMaxVolume,
      1,
      'PercentOfMaxVolume passed to SetAudioPreference',
      'intPercentOfMaxVolume',
    );
    return intPercent !== null && lms.SetAudioPreference(PlayPreference, intPercent);
  },
);

var SetSpeedPreference = SessionOperation(
  'SetSpeedPreference',
  false,
  (lms, intPercentOfMax: number) => {
    const intPercent = ReadPercent(
      intPercentOfMax,
      0,
      'PercentOfMaxSpeed passed to SetSpeedPreference',
      'intPercentOfMax',
    );
    // The comparison with null matters: a speed of 0 is valid, and a plain truth test would drop
    // it.
    return intPercent !== null && lms.SetSpeedPreference(intPercent);
  },
);

var SetTextPreference = SessionOperation(
  'SetTextPreference',
  false,
  (lms, intPreference: number) => {
    if (!IsOneOf(intPreference, [PREFERENCE_DEFAULT, PREFERENCE_OFF, PREFERENCE_ON])) {
      return Refuse(
        ERROR_INVALID_PREFERENCE,
        `Invalid Preference passed to SetTextPreference, intPreference=${intPreference}`,
      );
    }
    return lms.SetTextPreference(intPreference);
  },
);

/** Null, with the error noted, unless the value is a whole number from the least one to 100. */
function ReadPercent(
  value: unknown,
  intLeast: number,
  strWhat: string,
  strParameter: string,
): number | null {
  // ReadInteger gives NaN for what is no whole number, such as "-". NaN fails both comparisons, so
  // it falls through to the error below.
  const intPercent = ReadInteger(value);
  if (intPercent >= intLeast && intPercent <= 100) return intPercent;
  // Text that is no integer is shown as the course passed it, a number out of range as it was
  // read.
  const [strReason, shown] = Number.isNaN(intPercent)
    ? ['not an integer', value]
    : ['must be between 1 and 100', intPercent];
  SetErrorInfo(ERROR_INVALID_NUMBER, `Invalid ${strWhat} (${strReason}), ${strParameter}=${shown}`);
  return null;
}
