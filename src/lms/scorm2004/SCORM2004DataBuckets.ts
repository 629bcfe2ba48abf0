/** Data buckets: stores beside the suspend data, which few LMSs have. Sizes are in octets. */

/** Null until the LMS has been asked, once. */
var blnSCORM2004_SSP_Is_Supported: boolean | null = null;

function SCORM2004_DetectSSPSupport(): boolean {
  if (blnSCORM2004_SSP_Is_Supported === null) {
    objSCORM2004.CallGetValue('ssp._count');
    // The count itself does not matter here, only whether asking for it raised an error, so no
    // other call may come between the two.
    blnSCORM2004_SSP_Is_Supported = SCORM2004_GetLastError() === NO_ERROR;
  }
  return blnSCORM2004_SSP_Is_Supported;
}

function SCORM2004_CreateDataBucket(
  strBucketId: string,
  intMinSize: number,
  intMaxSize: number,
  strPersistence?: string,
): boolean {
  // Support is checked first, so an LMS without buckets is not searched for one. An existing
  // bucket is left alone and gives false.
  if (!SCORM2004_DetectSSPSupport() || SCORM2004_DoesBucketExist(strBucketId)) return false;
  // The sizes go out as they come in, in octets: 2000 and 200 give
  // {requested=2000}{minimum=200}{reducible=true}.
  const strSizes = `{requested=${intMaxSize}}{minimum=${intMinSize}}{reducible=true}`;
  const strEnd = strPersistence ? `{persistence=${strPersistence}}` : '';
  return objSCORM2004.CallSetValue(
    'ssp.allocate',
    SCORM2004_BucketDelimiter(strBucketId) + strSizes + strEnd,
  );
}

function SCORM2004_GetDataFromBucket(strBucketId: string): string {
  if (!SCORM2004_DetectSSPSupport()) return '';
  return objSCORM2004.CallGetValue(`ssp.data.${SCORM2004_BucketDelimiter(strBucketId)}`);
}

function SCORM2004_PutDataInBucket(
  strBucketId: string,
  strData: string,
  blnAppend: boolean,
): boolean {
  if (!SCORM2004_DetectSSPSupport()) return false;
  return objSCORM2004.CallSetValue(
    blnAppend ? 'ssp.appendData' : 'ssp.data',
    SCORM2004_BucketDelimiter(strBucketId) + strData,
  );
}

function SCORM2004_GetBucketInfo(strBucketId: string): SSPBucketSize {
  const strState = objSCORM2004.CallGetValue(
    `ssp.bucket_state.${SCORM2004_BucketDelimiter(strBucketId)}`,
  );
  const ReadSize = (strName: string) => {
    // From "{used=500}{totalSpace=2001}" this takes 2001 or 500. Without a match the empty list
    // leaves the default '0', so a missing field reads as zero.
    const [, strSize = '0'] = new RegExp(`{${strName}=(\\d+)`).exec(strState) ?? [];
    return Number(strSize);
  };
  return new SSPBucketSize(ReadSize('totalSpace'), ReadSize('used'));
}

function SCORM2004_DoesBucketExist(strBucketId: string): boolean {
  // Asked anew each time, so that buckets created in the meantime are found. If the answer is no
  // number, the loop does not run and the bucket counts as missing.
  const intCount = Number(objSCORM2004.CallGetValue('ssp._count'));
  for (let i = 0; i < intCount; i++) {
    if (objSCORM2004.CallGetValue(`ssp.${i}.id`) === strBucketId) return true;
  }
  return false;
}

/**
 * Reads put this at the end of the element's name, writes at the start of the value, before the
 * sizes or the data.
 */
function SCORM2004_BucketDelimiter(strBucketId: string): string {
  return `{bucketID=${strBucketId}}`;
}
