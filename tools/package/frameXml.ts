/*
 * Turns the frame record into the XML of the legacy player, section by section, on one document
 * that grows with each step. Tables keyed by name pass through `named`, which makes them lists of
 * elements with a `name` attribute. Nested options and the outline's links are written by
 * recursion, and colours by `fill`.
 */
import { create, type XMLElement } from 'xmlbuilder';
import type { ControlLayout, FrameRecord, NavLink } from '../../src/course-data/index.ts';
import type { ColourGroup } from './colourGroups.ts';

/** `vesk_content/frame.xml`: the frame description as the legacy player reads it. */
export function frameXml(
  frame: FrameRecord,
  fontFamily: string,
  colourSchemes: Record<string, Record<string, ColourGroup>>,
): string {
  // The embedded family is the font's name and eight digits.
  const fontName = fontFamily.slice(0, -8);
  // Defaults stand in just for null and undefined; a stored `false`, 0 or empty text is kept.
  const document = create('zubbFrame', { version: '1.0', encoding: 'utf-8' }).att({
    'xmlns:xsi': 'http://www.w3.org/2001/XMLSchema-instance',
    'xmlns:xsd': 'http://www.w3.org/2001/XMLSchema',
    default_layout: frame.default_layout,
    textdirection: frame.textdirection,
    device: frame.device ?? false,
    fontscale: frame.fontscale ?? 100,
    kbshortcuts: frame.kbshortcuts ?? true,
    skip_nav_enabled: frame.skip_nav_enabled ?? true,
    chromeless: frame.chromeless ?? false,
    outputtype: frame.outputtype ?? '',
    theme: frame.theme ?? 'unified',
  });

  document.ele('layouts').ele({
    layout: named(frame.layouts, ({ controllayout, colorscheme, string_table }) => ({
      '@font': fontName,
      '@controllayout': controllayout,
      '@colorscheme': colorscheme,
      '@string_table': string_table,
    })),
  });
  // The spread turns missing options into an empty table, which yields no groups instead of an
  // error.
  document
    .ele('control_options')
    .ele('optiongroups')
    .ele({
      optiongroup: named({ ...frame.controlOptions }, options),
    });
  document.ele('control_layouts').ele({
    control_layout: named(frame.controlLayouts, (layout) => ({ control: controls(layout) })),
  });
  // Three levels of names: the scheme, its colour groups, and the colours in each.
  document.ele('colorschemes').ele({
    colorscheme: Object.entries(colourSchemes).map(([name, groups]) => ({
      '@name': name,
      color_group: named(groups, (group) => ({
        group_colors: { color: named(group, fill) },
      })),
    })),
  });
  document.ele('string_tables').ele({
    string_table: named(frame.stringTables, (table) => ({
      string: Object.entries(table.string).map(([id, text]) => ({ '@id': id, '#text': text })),
    })),
  });
  document.ele('fonts').ele({
    font: {
      '@name': fontName,
      files: {
        file: [
          { '@bold': false, '@italic': false },
          { '@bold': true, '@italic': false },
        ],
      },
    },
  });
  document.ele('sounds', { enabled: frame.sounds?.enabled ?? false });
  addLinks(document.ele('nav_data').ele('outline'), frame.navData?.outline?.links ?? []);
  const letters = { align: 'left', color: '0x000000', face: fontName, size: 12, style: '' };
  // The third argument is the element's text; the letters' style sits on the parent.
  document
    .ele('resource_data', letters)
    .ele('description', {}, frame.resourceData?.description ?? '');
  document.ele('transcript_data');
  document.ele('glossary_data');
  return document.end({ pretty: true });
}

function named<Value>(table: Record<string, Value>, write: (value: Value) => object): object[] {
  return Object.entries(table).map(([name, value]) => ({ '@name': name, ...write(value) }));
}

/**
 * "#ffaa00" becomes "0xFFAA00". The "x" lies outside a to f, so it stays small.
 */
function fill(rgb: string): object {
  const colour = {
    '@rgb': rgb.replace('#', '0x').replace(/[a-f]/g, (digit) => digit.toUpperCase()),
    '@alpha': 100,
    '@stop': 0,
  };
  return { fill: { '@type': 'linear', '@rotation': 0, colors: { color: colour } } };
}

/** Options nest; a list's entries have no names. */
function options(group: object = {}): object {
  // A nested object becomes an inner `options` element; other values, null included, become a
  // `value` attribute.
  const option = Object.entries(group).map(([name, value]) => ({
    '@name': name,
    ...(typeof value === 'object' && value !== null ? options(value) : { '@value': value }),
  }));
  // An empty group adds nothing, so no hollow `options` element appears.
  return option.length > 0 ? { options: { option } } : {};
}

/**
 * A control is either a plain switch or an object that also says whether its search is on.
 */
function controls(layout: ControlLayout): object[] {
  return named({ ...layout }, (control) =>
    typeof control !== 'object'
      ? { '@enabled': control }
      : {
          '@enabled': control.enabled,
          controls: { control: { '@name': 'search', '@enabled': control.search } },
        },
  );
}

/**
 * Adds a `links` element even for an empty list, so the outline has one in any case. Links of
 * another kind are left out together with whatever lies below them.
 */
function addLinks(parent: XMLElement, links: NavLink[]): void {
  const list = parent.ele('links');
  for (const link of links) {
    if (link.kind !== 'slidelink') continue;
    const { slideid, displaytext, expand = false, type = 'slide', links: children } = link;
    const element = list.ele('slidelink', { slideid, displaytext, expand, type });
    // Children go below their own link; the check spares links without children an empty list.
    if (children?.length) addLinks(element, children);
  }
}
