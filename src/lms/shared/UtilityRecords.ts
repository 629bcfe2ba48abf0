/** The records that the course, the facade and the sets hand each other, and how they are made. */

/** How much a data bucket holds: characters for the course, octets for the sets. */
interface SSPBucketSize {
  TotalSpace: number;
  UsedSpace: number;
}

var SSPBucketSize = class {
  TotalSpace: number;
  UsedSpace: number;

  constructor(intTotalSpace: number, intUsedSpace: number) {
    this.TotalSpace = intTotalSpace;
    this.UsedSpace = intUsedSpace;
  }

  toString(): string {
    return `[SSPBucketSize ${this.TotalSpace}, ${this.UsedSpace}]`;
  }
};

/**
 * One choice, step or scale point of a question. Some standards, and some LMSs, take a single
 * character only: the short form.
 */
interface ResponseIdentifier {
  Short: string;
  Long: string;
}

var ResponseIdentifier = class {
  Short: string;
  Long: string;

  constructor(strShort: string, strLong: string) {
    this.Short = strShort;
    this.Long = strLong;
  }

  toString(): string {
    return `[Response Identifier ${this.Short}, ${this.Long}]`;
  }
};

/** A pair that the learner matched. */
interface MatchingResponse {
  Source: ResponseIdentifier;
  Target: ResponseIdentifier;
}

var MatchingResponse = class {
  Source: ResponseIdentifier;
  Target: ResponseIdentifier;

  constructor(source: ResponseIdentifier | string, target: ResponseIdentifier | string) {
    this.Source = ToResponseIdentifier(source);
    this.Target = ToResponseIdentifier(target);
  }

  toString(): string {
    return `[Matching Response ${this.Source}, ${this.Target}]`;
  }
};

function ToResponseIdentifier(response: ResponseIdentifier | string): ResponseIdentifier {
  return typeof response === 'string' ? CreateResponseIdentifier(response, response) : response;
}

/** "B" and "Blue sky" give "b" and "Blue_sky". The short form is always one letter or digit. */
function CreateResponseIdentifier(strShort: string, strLong: string): ResponseIdentifier {
  const [strFirst = 'z'] = /[a-z\d]/i.exec(strShort) ?? [];
  return new ResponseIdentifier(strFirst.toLowerCase(), CreateValidIdentifier(strLong));
}

function CreateValidIdentifier(value: unknown): string {
  return Trim(value)
    .replace(/^urn:/i, '')
    .replace(/[^\w\-()+.:=@;$!*'%]/g, '_');
}

/** For an LMS that refuses the signs which the standards allow in an identifier, or its length. */
function CreatePlainIdentifier(value: unknown, intLength: number): string {
  return CreateValidIdentifier(value).replace(/\W/g, '_').slice(0, intLength);
}

/** Reads pairs as SCORM 2004 writes them: "a[.]1[,]b[.]2". */
function CreateMatchingResponse(strPattern: string): MatchingResponse | MatchingResponse[] {
  const aryPairs = String(strPattern)
    .split('[,]')
    .map((strPair) => {
      const [strSource = '', strTarget = ''] = strPair.split('[.]');
      return new MatchingResponse(strSource, strTarget);
    });
  const [first] = aryPairs;
  return first && aryPairs.length === 1 ? first : aryPairs;
}
