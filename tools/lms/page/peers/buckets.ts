/** A named store of learner data beside the data model: the "ssp." elements of SCORM 2004. */
interface Bucket {
  id: string;
  /** Octets: two a character. */
  totalSpace: number;
  data: string;
}

const KEY = 'test-lms:buckets';
/**
 * Storage holds the only lasting copy: each read or write parses the list afresh, and a change
 * counts once it is saved.
 */
const readBuckets = (): Bucket[] => JSON.parse(localStorage.getItem(KEY) ?? '[]');
const saveBuckets = (buckets: Bucket[]) => localStorage.setItem(KEY, JSON.stringify(buckets));

/** Nothing for elements that are none of these. */
export function readBucketElement(element: string): string | undefined {
  if (!element.startsWith('ssp.')) return undefined;
  const buckets = readBuckets();
  if (element === 'ssp._count') return String(buckets.length);
  const index = /^ssp\.(\d+)\.id$/.exec(element)?.[1];
  // The index is still a text here, so "0" passes as well. A number past the end gives an empty
  // text.
  if (index) return buckets[Number(index)]?.id ?? '';

  const bucket = buckets.find(({ id }) => id === delimiter(element, 'bucketID'));
  if (!bucket) return undefined;
  if (element.startsWith('ssp.data.')) return bucket.data;
  if (element.startsWith('ssp.bucket_state.')) {
    // A bucket that holds "abc" reports 6 octets used.
    return `{totalSpace=${bucket.totalSpace}}{used=${bucket.data.length * 2}}`;
  }
}

/**
 * Nothing means that the element is none of these, "false" that the bucket refuses, "true" that
 * the change is stored.
 */
export function writeBucketElement(element: string, value: string): string | undefined {
  const id = delimiter(value, 'bucketID');
  if (!element.startsWith('ssp.') || id === undefined) return undefined;
  const buckets = readBuckets();
  const bucket = buckets.find((candidate) => candidate.id === id);

  if (element === 'ssp.allocate') {
    // An id can be allocated only once; a second try leaves the bucket and its data untouched.
    if (bucket) return 'false';
    buckets.push({ id, totalSpace: Number(delimiter(value, 'requested')), data: '' });
  } else {
    if (!bucket) return 'false';
    // The data starts behind the first closing brace: "{bucketID=b1}abc" brings "abc".
    const data = value.slice(value.indexOf('}') + 1);
    const written = element === 'ssp.appendData' ? bucket.data + data : data;
    // Measured after appending, and before anything is stored. With 8 octets of space, "abc" fits
    // with 6, but appending "de" would need 10 and is refused whole.
    if (written.length * 2 > bucket.totalSpace) return 'false';
    bucket.data = written;
  }
  saveBuckets(buckets);
  return 'true';
}

/** The value of "{name=value}" in a text. */
function delimiter(text: string, name: string): string | undefined {
  return new RegExp(`\\{${name}=([^}]*)\\}`).exec(text)?.[1];
}
