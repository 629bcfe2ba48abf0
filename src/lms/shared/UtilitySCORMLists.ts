/**
 * The lists that a SCORM LMS keeps: answers, objectives and comments. A new record goes behind the
 * last one, since LMSs refuse gaps. Some never say how many they have, or only how many they had at the
 * start, so we count, too.
 */

/** These errors judge the element or its value, so the LMS will not take it later either. */
var SCORM_JUDGEMENT = /^40\d$/;

function OpenSCORMLists(CallGetValue: (strElement: string) => string, GetErrorCode: () => string) {
  /** What names each record that the LMS has taken in this session, by its place. */
  const names: Record<string, string[]> = {};
  /** Answers that the LMS has yet to take, oldest first. */
  const aryWaiting: (() => boolean)[] = [];
  let intWritesTaken = 0;
  /** Of the answer that is being written. Later ones may only follow from it. */
  let strFirstError = '';

  function CountRecords(strList: string): number {
    const intCount = Number.parseInt(CallGetValue(`${strList}._count`), 10) || 0;
    return Math.max(intCount, names[strList]?.length ?? 0);
  }

  /** False when the latest is not there whole. */
  function WriteWaiting(): boolean {
    let blnIsWhole = true;
    let blnWasRefused = false;
    for (const Write of [...aryWaiting]) {
      const intBefore = intWritesTaken;
      strFirstError = '';
      blnIsWhole = Write();
      const blnIsRefused =
        !blnIsWhole && intWritesTaken === intBefore && !SCORM_JUDGEMENT.test(strFirstError);
      // One may have a fault of its own. Of an LMS that refuses two, nobody expects more for now.
      if (blnIsRefused && blnWasRefused) return false;
      blnWasRefused = blnIsRefused;
      if (!blnIsRefused) aryWaiting.splice(0, aryWaiting.indexOf(Write) + 1);
    }
    return blnIsWhole;
  }

  return {
    CountRecords,
    WriteWaiting,

    NoteWrite(strElement: string, strValue: string, blnIsTaken: boolean): void {
      if (!blnIsTaken) {
        strFirstError ||= GetErrorCode();
        return;
      }
      intWritesTaken++;
      const [, strList, strIndex] = /^(cmi\.\w+)\.(\d+)\.(id|comment)$/.exec(strElement) ?? [];
      if (!strList) return;
      names[strList] ??= [];
      names[strList][Number(strIndex)] = strValue;
    },

    /** The place of the record with this id, or else that of a new one. */
    FindRecord(strList: string, strID: string): number {
      const intCount = CountRecords(strList);
      let intIndex = 0;
      while (intIndex < intCount && ReadID(strList, intIndex) !== strID) intIndex++;
      return intIndex;
    },

    /** Writes an answer after those that wait. Its arguments must not change until then. */
    AddAnswer(Write: () => boolean): boolean {
      aryWaiting.push(Write);
      return WriteWaiting();
    },
  };

  function ReadID(strList: string, intIndex: number): string {
    return names[strList]?.[intIndex] ?? CallGetValue(`${strList}.${intIndex}.id`);
  }
}
