const pageFolder = folderOf(globalThis.location?.pathname ?? '');
const dataPathBase = globalThis.globals?.DATA_PATH_BASE ?? '';
/** The base of media files. */
export const PRESENTATION_URL = dataPathBase + pageFolder;
/** The base of data files. */
export const PRESENTATION_DATA_URL = `${pageFolder}${dataPathBase}/html5/data/js`;

/** The address of a media file of the course. */
export const resolveAssetUrl = (...parts: string[]): string =>
  [PRESENTATION_URL, ...parts].join('/');

/** The address of a data file, named without its ending. */
export const resolveDataUrl = (...parts: string[]): string =>
  `${[PRESENTATION_DATA_URL, ...parts].join('/')}.js`;

/** The folder of a page's path, without a slash at its end. */
function folderOf(path: string): string {
  return path.split(/\/+/).slice(0, -1).join('/');
}
