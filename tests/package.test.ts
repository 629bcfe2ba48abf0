/*
 * Checks the built package in dist as it lies on disk: the manifest is validated against the
 * schemas beside it, then its entries are compared with what the folder holds. Both tests read
 * through one helper that drops a leading byte order mark. Neither builds anything, so dist must
 * have been filled beforehand.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, it } from 'vitest';
import { validateXML } from 'xmllint-wasm';
import { listFiles, ROOT } from '../tools/package/files.ts';
import { SCHEMAS } from '../tools/package/schemas.ts';

const dist = join(ROOT, 'dist');
const read = (name: string) => ({
  fileName: name,
  contents: readFileSync(join(dist, name), 'utf8').replace(/^\uFEFF/, ''),
});

/** The manifest mixes three vocabularies, so all their schemas must be known at once. */
const allSchemas = `<xs:schema xmlns:xs="http://www.w3.org/2001/XMLSchema">
  <xs:import namespace="http://www.imsproject.org/xsd/imscp_rootv1p1p2" schemaLocation="imscp_rootv1p1p2.xsd"/>
  <xs:import namespace="http://www.imsglobal.org/xsd/imsmd_rootv1p2p1" schemaLocation="imsmd_rootv1p2p1.xsd"/>
  <xs:import namespace="http://www.adlnet.org/xsd/adlcp_rootv1p2" schemaLocation="adlcp_rootv1p2.xsd"/>
</xs:schema>`;

it('has a manifest that its own schemas accept', async () => {
  const { valid, rawOutput } = await validateXML({
    xml: [read('imsmanifest.xml')],
    schema: [allSchemas],
    preload: SCHEMAS.map((name) => withoutExtensionPoints(read(name))),
  });
  // The raw output goes along as the message, so a failure shows what the validator said.
  expect(valid, rawOutput).toBe(true);
});

/** Newer validators find those of the published metadata schema ambiguous; we use none there. */
function withoutExtensionPoints({ fileName, contents }: ReturnType<typeof read>) {
  const isMetadata = fileName.startsWith('imsmd');
  const extensionPoint = /<xsd:group ref="grp\.any"\s*\/>/g;
  return { fileName, contents: isMetadata ? contents.replace(extensionPoint, '') : contents };
}

it('lists in the manifest every file that a learner’s browser may load, and no other', () => {
  const manifest = read('imsmanifest.xml').contents;
  const listed = Array.from(manifest.matchAll(/<file href="([^"]+)"/g), ([, path = '']) =>
    decodeURI(path),
  );
  const unlisted = ['imsmanifest.xml', 'vesk_content/frame.xml', ...SCHEMAS];
  // Only the listed side is sorted here, so the comparison rests on listFiles returning that same
  // order. A path listed twice fails as well, since arrays are compared and not sets.
  expect(listed.sort()).toEqual(listFiles(dist).filter((path) => !unlisted.includes(path)));
});
