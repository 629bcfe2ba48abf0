/**
 * Data buckets: named stores that some SCORM 2004 LMSs keep beside the suspend data. The course counts
 * characters, the LMS octets, two to a character.
 */

function DetectSSPSupport(): boolean {
  // Null until Start has chosen a set, so the answer is false before then.
  return objLMS?.DetectSSPSupport() ?? false;
}

var CreateDataBucket = SessionOperation(
  'CreateDataBucket',
  false,
  (lms, strBucketId: string, intMinSize: number, intMaxSize: number) => {
    // HasBucketID has already noted the error, so a plain false is enough here.
    if (!HasBucketID('CreateDataBucket', strBucketId)) return false;
    const intMin = ReadInteger(intMinSize);
    const intMax = ReadInteger(intMaxSize);
    // Checks that pass leave false, which the filter drops, and only the first problem is kept:
    // sizes of -1 and 0 report the minimum alone. NaN compares as false, so a size that is not an
    // integer fails just its own check.
    const [strProblem] = [
      Number.isNaN(intMin) &&
        `intMinSize passed to CreateDataBucket (not an integer), intMinSize=${intMinSize}`,
      Number.isNaN(intMax) &&
        `intMaxSize passed to CreateDataBucket (not an integer), intMaxSize=${intMaxSize}`,
      intMin < 0 &&
        `Min Size passed to CreateDataBucket (must be greater than or equal to 0), intMinSize=${intMin}`,
      intMax <= 0 &&
        `Max Size passed to CreateDataBucket (must be greater than 0), intMaxSize=${intMax}`,
    ].filter(Boolean);
    if (strProblem) return Refuse(ERROR_INVALID_NUMBER, `Invalid ${strProblem}`);
    // A minimum of 50 characters and a maximum of 100 go out as 100 and 200 octets.
    return lms.CreateDataBucket(String(strBucketId), intMin * 2, intMax * 2);
  },
);

var GetDataFromBucket = SessionOperation(
  'GetDataFromBucket',
  false,
  (lms, strBucketId: string) =>
    HasBucketID('GetDataFromBucket', strBucketId) && lms.GetDataFromBucket(String(strBucketId)),
);

var PutDataInBucket = SessionOperation(
  'PutDataInBucket',
  false,
  (lms, strBucketId: string, strData: string, blnAppend: boolean | number | string) =>
    HasBucketID('PutDataInBucket', strBucketId) &&
    lms.PutDataInBucket(String(strBucketId), strData, IsTrue(blnAppend)),
);

var GetBucketInfo = SessionOperation('GetBucketInfo', false, (lms, strBucketId: string) => {
  if (!HasBucketID('GetBucketInfo', strBucketId)) return false;
  const { TotalSpace, UsedSpace } = lms.GetBucketInfo(String(strBucketId));
  // Back to characters: 200 octets become 100. Nothing is rounded, so 5 octets would show as 2.5.
  return new SSPBucketSize(TotalSpace / 2, UsedSpace / 2);
});

/**
 * Null, undefined, the empty text and a single blank count as no id.
 */
function HasBucketID(strOperation: string, strBucketId: unknown): boolean {
  return HasID('strBucketId', strOperation, 'strBucketId', strBucketId);
}
