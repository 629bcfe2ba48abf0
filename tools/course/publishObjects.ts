/*
 * Publishes the objects of a layer, with groups handled by recursion. The slide's tab order is
 * extended first, because each object then looks up its own place in it. An object's texts are
 * published apart from its other fields, so that runs and ids can be added to them.
 */
import type { SlideObjectRecord, TextItem } from '../../src/course-data/index.ts';
import { idOf } from './ids.ts';
import type { Place } from './names.ts';
import { publish, type SlidePublisher } from './publish.ts';
import { withRuns } from './richText.ts';
import type { StageObject } from './stageObject.ts';

/** Numbers the objects of a layer from back to front, and all of them for the keyboard. */
export function publishObjects(
  objects: StageObject[],
  tabOrder: string[],
  publisher: SlidePublisher,
): SlideObjectRecord[] {
  const names = namesOf(objects);
  // The set keeps the first of two equal names, so the chosen order leads and the rest follow: `c`
  // chosen from `a`, `b`, `c` gives `c`, `a`, `b`. The array is shared by the layers of the slide,
  // so numbers run on.
  publisher.tabOrder.push(...new Set([...tabOrder, ...names]));
  for (const name of tabOrder.filter((name) => !names.includes(name))) {
    publisher.problems.push(`${publisher.where}: the tab order names a missing \`${name}\``);
  }

  const publishList = (list: StageObject[]): SlideObjectRecord[] =>
    list.map((object, index) => {
      // `appears` is taken out here and so is not published with the object.
      const { appears, textLib, objects: children, ...record } = { objects: undefined, ...object };
      const place = publisher.names.placeOf(object);
      const here = { ...publisher, where: `${publisher.where}, \`${object.id}\`` };
      return {
        ...publish(record, place, here),
        ...(children && { objects: publishList(children) }),
        ...(textLib && {
          textLib: publish(textLib, place, here).map((text) => named(withRuns(text), place)),
        }),
        id: place.id,
        depth: index + 1,
        tabIndex: record.tabIndex < 0 ? -1 : publisher.tabOrder.indexOf(object.id),
      } as SlideObjectRecord;
    });
  return publishList(objects);
}

/**
 * A group comes before its children, which is the order Tab follows by default.
 */
const namesOf = (objects: StageObject[]): string[] =>
  objects.flatMap((object) => [object.id, ...('objects' in object ? namesOf(object.objects) : [])]);

const named = (text: TextItem, { id }: Place): TextItem => ({
  uniqueId: `${id}_${Number.parseInt(idOf(text.id ?? '', id).replace(/\D/g, ''), 10)}`,
  linkId: `txt__default_${id}`,
  ...text,
});
