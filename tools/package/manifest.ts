import { create } from 'xmlbuilder';

/**
 * By these an LMS knows a course that is uploaded anew, above all by that of the item: another one
 * would be another course, and every learner would have lost their place.
 */
export interface Identifiers {
  manifest: string;
  organization: string;
  item: string;
  resource: string;
}

export const identifiersOf = (courseId: string, title: string): Identifiers => ({
  manifest: xmlName(`_${courseId}_course_id`),
  organization: xmlName(`${title.replaceAll(' ', '_')}_ORG`),
  item: xmlName(`${courseId}_SCO`),
  resource: xmlName(`__${courseId}_course_id_RES`),
});

/**
 * The groups of the manifest's file list, in order. A file belongs to the first group that knows
 * it; files that none knows are the course's media.
 */
const GROUPS = [
  /^vesk_content\/thumbnail\.jpg$/,
  'media',
  /^meta\.xml$/,
  /^vesk_content\/user\.js$/,
  /^mobile\/(Slide|Shape)/,
  /^html5\/data\/css\//,
  /^html5\/data\/js\/(?!(data|frame|paths)\.js$)/,
  /^html5\/data\/js\//,
  /^html5\/lib\/scripts\//,
  /^html5\/lib\/stylesheets\//,
  /^html5\/lib\//,
  /^vesk\w*\.html$/,
  /^analytics-frame\.html$/,
  /^vesk_content\/(blank\.html|vesk\.js)$/,
  /^index_lms.*\.html$/,
  /^lms\//,
] as const;

/** Nobody finds these by the manifest: itself, its schemas and the legacy frame description. */
const UNLISTED = /^imsmanifest\.xml$|\.xsd$|^vesk_content\/frame\.xml$/;

const XSI = 'http://www.w3.org/2001/XMLSchema-instance';
const CONTENT_PACKAGING = 'http://www.imsproject.org/xsd/imscp_rootv1p1p2';
const SCORM = 'http://www.adlnet.org/xsd/adlcp_rootv1p2';
const METADATA = 'http://www.imsglobal.org/xsd/imsmd_rootv1p2p1';

/** `imsmanifest.xml`: by it an LMS imports the package, as SCORM 1.2 says. */
export function manifest(
  title: string,
  identifiers: Identifiers,
  files: readonly string[],
): string {
  const document = create('manifest', { version: '1.0', encoding: 'utf-8' }).att({
    identifier: identifiers.manifest,
    version: '1.0',
    xmlns: CONTENT_PACKAGING,
    'xmlns:adlcp': SCORM,
    'xmlns:xsi': XSI,
    'xsi:schemaLocation': [
      `${CONTENT_PACKAGING} imscp_rootv1p1p2.xsd`,
      `${METADATA} imsmd_rootv1p2p1.xsd`,
      `${SCORM} adlcp_rootv1p2.xsd`,
    ].join(' '),
  });
  document.ele({
    metadata: { schema: 'ADL SCORM', schemaversion: '1.2', lom: metadata(title) },
    organizations: {
      '@default': identifiers.organization,
      organization: {
        '@identifier': identifiers.organization,
        title,
        item: {
          '@identifier': identifiers.item,
          '@isvisible': 'true',
          '@identifierref': identifiers.resource,
          title,
        },
      },
    },
    resources: {
      resource: {
        '@identifier': identifiers.resource,
        '@type': 'webcontent',
        '@href': 'index_lms.html',
        '@adlcp:scormtype': 'sco',
        file: inOrder(files).map((path) => ({ '@href': addressOf(path) })),
      },
    },
  });
  return `\uFEFF${document.end({ pretty: true, indent: '  ' })}\n`;
}

function metadata(title: string): object {
  const text = (value: string) => ({ langstring: { '@xml:lang': 'x-none', '#text': value } });
  const choice = (value: string) => ({ source: text('LOMv1.0'), value: text(value) });
  return {
    '@xmlns': METADATA,
    '@xsi:schemaLocation': `${METADATA} imsmd_rootv1p2p1.xsd`,
    general: { title: text(title) },
    lifecycle: { version: text('1'), status: choice('Final') },
    metametadata: { metadatascheme: 'ADL SCORM 1.2' },
    educational: { typicallearningtime: { datetime: 'PT0H0M0S' } },
    rights: { cost: choice('yes'), copyrightandotherrestrictions: choice('yes') },
  };
}

function inOrder(files: readonly string[]): string[] {
  const groupOf = (path: string) => {
    const group = GROUPS.findIndex((known) => known instanceof RegExp && known.test(path));
    return group < 0 ? GROUPS.indexOf('media') : group;
  };
  const byName = (a: string, b: string) => (a.toLowerCase() < b.toLowerCase() ? -1 : 1);
  return files
    .filter((path) => !UNLISTED.test(path))
    .sort((a, b) => groupOf(a) - groupOf(b) || byName(a, b));
}

/** `encodeURI` leaves these two alone, and each would end the path. */
const addressOf = (path: string): string => encodeURI(path).replace(/[?#]/g, encodeURIComponent);

/** An identifier may hold letters, digits, ".", "-" and "_", and starts with a letter or "_". */
function xmlName(text: string): string {
  return text.replace(/[^\p{L}\p{Nd}._-]/gu, '_').replace(/^(?![\p{L}_])/u, '_');
}
