/** Vector shapes: an area with an outline, a picture, a text, and other looks for other states. */

import type {
  ImageEntry,
  ObjectData,
  PathNode,
  SlideObjectOf,
  TextItem,
  TriggerRecord,
} from '../../src/course-data/index.ts';
import { CourseFault } from './courseFault.ts';
import { drawn, group, image, type Paint, path, rectangle, textPlace } from './drawing.ts';
import type { Medium } from './media.ts';
import { builtInStates } from './objectStates.ts';
import { type Extras, type Place, placed, roleOf, type StageObject } from './stageObject.ts';
import { layOut, plainText, type Text, type TextBox, type TextStyle } from './textLayout.ts';

/** What a shape looks like in one state. Pictures and texts lie above the area. */
export interface Look extends Paint {
  /** SVG path data in the object's pixels; otherwise a rectangle. */
  outline?: string;
  /** Pixels, of the rectangle's corners. */
  radius?: number;
  picture?: Medium['asset'];
  text?: Text;
  textStyle?: TextStyle;
  textBox?: Omit<TextBox, 'width' | 'height'>;
  /** Further drawings above the area, such as an icon. */
  details?: PathNode[];
  /** What lies below the area, such as its shadow. */
  adornments?: PathNode[];
}

export interface Shape extends Place, Look {
  /** What a screen reader says; the text, when there is one. */
  label?: string;
  /**
   * Other looks, each a change to the first. "_default_Hover" and "_default_Disabled" follow the
   * pointer and the object's enabled flag by themselves, and so do "_Hover" and "_Disabled" behind
   * the name of a state of your own.
   */
  states?: Record<string, Partial<Look> & { checked?: boolean }>;
  /** Until something enables it. */
  startsDisabled?: boolean;
  onRelease?: TriggerRecord['actions'];
  extras?: Extras;
}

export function shape(options: Shape): StageObject {
  const { onRelease, extras = {} } = options;
  const states = withHoveredDisabled(options.states ?? {});
  const label = options.label ?? (options.text ? plainText(options.text) : '');
  const textLib: TextItem[] = [];
  const imagelib: ImageEntry[] = [];
  const draw = (look: Shape): ObjectData => ({
    hotlinkId: '',
    accState: 0,
    ...drawLook(look, label, textLib, imagelib),
  });

  const builtIn = builtInStates(Object.keys(states), options.startsDisabled);
  const events = [
    ...(onRelease ? [{ kind: 'onrelease' as const, actions: onRelease }] : []),
    ...(extras.events ?? []),
    ...builtIn.events,
  ];
  const record: SlideObjectOf<'vectorshape'> = {
    kind: 'vectorshape',
    cliptobounds: false,
    defaultAction: onRelease ? 'onrelease' : '',
    ...placed(options, extras),
    ...roleOf({ ...extras, events }, label),
    data: draw(options),
    states: Object.entries(states).map(([name, { checked, ...changes }]) => ({
      kind: 'state',
      name,
      data: {
        ...draw({ ...options, ...changes }),
        accState: (name.endsWith('_Disabled') ? 1 : 0) + (checked ? 16 : 0),
      },
    })),
    variables: [...builtIn.variables, ...(extras.variables ?? [])],
    actionGroups: { ...builtIn.actionGroups, ...extras.actionGroups },
    events,
  };
  if (imagelib.length > 0) record.imagelib = imagelib;
  if (textLib.length > 0) record.textLib = textLib;
  return record;
}

/** What is disabled looks so at once, while the pointer that pressed it is still there. */
function withHoveredDisabled(states: Required<Shape>['states']): Required<Shape>['states'] {
  const all = { ...states };
  for (const name of Object.keys(states).filter((name) => name.endsWith('_Hover'))) {
    const disabled = states[name.replace(/_Hover$/, '_Disabled')];
    if (disabled) all[`${name}_Disabled`] ??= disabled;
  }
  return all;
}

function drawLook(
  look: Shape,
  label: string,
  textLib: TextItem[],
  imagelib: ImageEntry[],
): Pick<ObjectData, 'vectorData' | 'html5data'> {
  const { width, height, strokeWidth = 0 } = look;
  const area = path(look.outline ?? rectangle(width, height, look.radius), look);
  const children: PathNode[] = [...(look.adornments ?? []), area];
  if (look.picture) {
    const entry = addPicture(imagelib, look.picture);
    const { width: w = width, height: h = height } = look.picture;
    children.push(image(entry, width / w, height / h));
  }
  if (look.details) children.push(group(look.details, 'uneventable'));
  if (look.text) children.push(group([textPlace(addText(textLib, look))], 'uneventable'));

  return {
    vectorData: {
      left: 0,
      top: 0,
      right: width,
      bottom: height,
      altText: label,
      pngfb: false,
      pr: drawn(group(children)),
    },
    html5data: { xPos: 0, yPos: 0, width, height, strokewidth: strokeWidth },
  };
}

const entryId = (index: number) => String(index + 1).padStart(2, '0');

function addPicture(imagelib: ImageEntry[], asset: Medium['asset']): string {
  const known = imagelib.find((entry) => entry.assetId === asset.id);
  if (known) return known.id;
  const { id: assetId, url, width, height } = asset;
  const id = entryId(imagelib.length);
  imagelib.push({
    kind: 'imagedata',
    assetId,
    id,
    url,
    type: 'normal',
    width,
    height,
    mobiledx: 0,
    mobiledy: 0,
  });
  return id;
}

function addText(textLib: TextItem[], look: Shape): string {
  const { text = '', textStyle, textBox, width, height } = look;
  if (!textStyle) throw new CourseFault(`the text of \`${look.name}\` has no style`);
  const { drawing, links } = layOut(text, textStyle, { ...textBox, width, height });
  const id = entryId(textLib.length);
  const linkIds = [...new Set(links.map((link) => link.id))];
  textLib.push({
    kind: 'textdata',
    id,
    type: 'vectortext',
    xPos: 0,
    yPos: 0,
    width: 0,
    height: 0,
    shadowIndex: -1,
    vectortext: { left: 0, top: 0, right: width, bottom: height, pngfb: false, pr: drawn(drawing) },
    ...(linkIds.length > 0 && {
      linkdata: linkIds.map((linkId) => ({
        id: linkId,
        fill: {
          type: 'linear',
          rotation: 0,
          colors: [{ kind: 'color', rgb: '0xFFE9B8', alpha: 100, stop: 0 }],
        },
        hotareas: links
          .filter((link) => link.id === linkId)
          .map(({ x, y, width, height }) => ({ xPos: x, yPos: y, width, height })),
      })),
    }),
  });
  return id;
}
