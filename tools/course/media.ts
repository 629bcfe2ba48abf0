/**
 * The media of a course: the files of one folder. Their places in the folder's sorted list are
 * their ids in the asset library, so slide files can name them before anything is built.
 */

import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join, parse } from 'node:path';
import { imageDimensionsFromData } from 'image-dimensions';
import { parseFile } from 'music-metadata';
import type { AssetRecord } from '../../src/course-data/index.ts';
import { CourseFault } from './courseFault.ts';
import { idOf } from './ids.ts';

export interface Medium {
  /** The file on this machine. */
  path: string;
  asset: AssetRecord;
  /** The file beside it that holds its captions. */
  captions?: string;
}

export interface MediaFolder {
  media: Medium[];
  /** The asset that a file of the folder becomes. */
  asset(file: string): AssetRecord;
  /** Where a file of the folder lies on this machine. */
  path(file: string): string;
}

export async function openMediaFolder(folder: string): Promise<MediaFolder> {
  const files = readdirSync(folder).filter((file) => /\.(png|jpe?g|gif|mp3|mp4)$/.test(file));
  const media = await Promise.all(files.sort().map((file, id) => readMedium(folder, file, id)));
  const find = (file: string): Medium => {
    const medium = media[files.indexOf(file)];
    if (!medium) throw new CourseFault(`there is no \`${file}\` among the media of the course`);
    return medium;
  };
  return { media, asset: (file) => find(file).asset, path: (file) => find(file).path };
}

async function readMedium(folder: string, file: string, id: number): Promise<Medium> {
  const path = join(folder, file);
  const { name, ext } = parse(file);
  const asset = /\.mp[34]$/.test(file)
    ? await describeRecording(path, name, ext, id)
    : describePicture(path, name, ext, id);

  const captions = join(folder, `${name}.vtt`);
  if (!existsSync(captions) || asset.type === 'img') return { path, asset };
  return { path, asset: { ...asset, captions: `vesk_content/${idOf(name)}.js` }, captions };
}

function describePicture(path: string, name: string, ext: string, id: number): AssetRecord {
  const size = imageDimensionsFromData(readFileSync(path));
  if (!size) throw new CourseFault(`${path} is no picture`);
  const { width, height } = size;
  return {
    id,
    url: `mobile/${idOf(name)}_25_DX${width}_DY${width}_CX${width}_CY${height}${ext}`,
    type: 'img',
    width,
    height,
    mobiledx: 0,
    mobiledy: 0,
    imageType: ext === '.gif' ? 'animatedgif' : 'normal',
  };
}

async function describeRecording(
  path: string,
  name: string,
  ext: string,
  id: number,
): Promise<AssetRecord> {
  const { format } = await parseFile(path, { duration: true });
  const duration = Math.round((format.duration ?? 0) * 1000);
  if (ext === '.mp3') {
    return { id, url: `vesk_content/${idOf(name)}_22050_48_0.mp3`, type: 'audio', duration };
  }
  const { width, height } = frameSize(name);
  return {
    id,
    url: `vesk_content/video_${idOf(name)}_24_48_${width}x${height}.mp4`,
    type: 'video',
    videoType: 'mp4',
    width,
    height,
    duration,
  };
}

/** A video's file name ends in its frame size, as in "harbour-640x360.mp4". */
function frameSize(name: string): { width: number; height: number } {
  const [, width, height] = /-(\d+)x(\d+)$/.exec(name) ?? [];
  if (!width || !height)
    throw new CourseFault(`the video \`${name}\` does not tell its frame size`);
  return { width: Number(width), height: Number(height) };
}
