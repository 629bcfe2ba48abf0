/** What the course reads and writes about the learner. */

var GetStudentID = PassOn('GetStudentID', '');
var GetStudentName = PassOn('GetStudentName', '');
var GetLaunchData = PassOn('GetLaunchData', '');
var GetEntryMode = PassOn('GetEntryMode', ENTRY_FIRST_TIME);
var GetLessonMode = PassOn('GetLessonMode', MODE_NORMAL);
var GetTakingForCredit = PassOn('GetTakingForCredit', false);

var GetBookmark = PassOn('GetBookmark', '');
var SetBookmark = PassOn('SetBookmark', false);
var GetDataChunk = PassOn('GetDataChunk', '');
var SetDataChunk = PassOn('SetDataChunk', false);

var GetPreviouslyAccumulatedTime = PassOn('GetPreviouslyAccumulatedTime', 0);
var GetMaxTimeAllowed = PassOn('GetMaxTimeAllowed', MAX_CMI_TIME);
var DisplayMessageOnTimeout = PassOn('DisplayMessageOnTimeout', false);
var ExitOnTimeout = PassOn('ExitOnTimeout', false);

/** The value that `SetDataChunkValue` has kept under an id; the empty text without one. */
function GetValueFromDataChunk(strID: string): string {
  const pair = ReadDataChunkPairs().find(([strPairID]) => strPairID === String(strID));
  return pair?.[1] ?? '';
}

/**
 * Keeps a value in the suspend data, which it shares with whatever else is there. Neither id nor value
 * may hold the separators.
 */
function SetDataChunkValue(strID: string, value: unknown): boolean {
  const aryPairs = ReadDataChunkPairs();
  const pair = [String(strID), String(value)];
  const isKnown = aryPairs.some(([strPairID]) => strPairID === pair[0]);
  const aryNewPairs = isKnown
    ? aryPairs.map((other) => (other[0] === pair[0] ? pair : other))
    : [...aryPairs, pair];
  return SetDataChunk(
    aryNewPairs
      .map((parts) => parts.join(DATA_CHUNK_VALUE_SEPARATOR))
      .join(DATA_CHUNK_PAIR_SEPARATOR),
  );
}

function ReadDataChunkPairs(): string[][] {
  const strData = GetDataChunk();
  if (strData === '') return [];
  return strData
    .split(DATA_CHUNK_PAIR_SEPARATOR)
    .map((strPair) => strPair.split(DATA_CHUNK_VALUE_SEPARATOR));
}
