/*
 * Builds the frame record from the course's scenes and its placed slides. Menu links and notes
 * come straight from the course, while the search index finds each listed slide's record by id and
 * has `textOf` gather its words. An unlisted slide stays out of menu and search, yet keeps its
 * notes and the links of draws that follow it.
 */
import type { FrameRecord, NavLink, SlideObjectRecord } from '../../src/course-data/index.ts';
import type { Course } from './course.ts';
import { idOf } from './ids.ts';
import type { PlacedSlide } from './presentation.ts';
import type { Slide } from './slide.ts';

/** The course's frame with what follows from its slides: the menu, the search index, the notes. */
export function frameOf(course: Course, slides: PlacedSlide[]): FrameRecord {
  const listed = (slide: Slide) => !slide.unlisted;
  const everySlide = course.scenes.flatMap((scene) => scene.slides);
  // The course's own frame is spread first, so the `navData` and `notesData` built here win.
  return {
    ...course.frame,
    navData: {
      outline: {
        links: course.scenes.map((scene) => ({
          kind: 'slidelink',
          slideid: `@_player.${scene.name}`,
          slidetitle: '',
          displaytext: scene.title,
          expand: true,
          type: 'slide',
          links: scene.slides.flatMap((slide) => [
            ...(slide.unlisted ? [] : [linkTo(slide)]),
            ...(scene.draws ?? [])
              .filter(({ after }) => after === slide.name)
              .map((draw): NavLink => ({ kind: 'slidedrawref', drawid: `@_player.${draw.name}` })),
          ]),
        })),
      },
      search: everySlide.filter(listed).map((slide) => ({
        Text: textOf(slides.find(({ record }) => record.id === idOf(slide.name))),
        slideid: `@_player.${slide.name}`,
        slidebank: false,
      })),
    },
    notesData: everySlide.flatMap((slide) =>
      slide.notes ? [{ slideId: `@_player.${slide.name}`, content: slide.notes }] : [],
    ),
  };
}

const linkTo = ({ name, title }: Slide): NavLink => ({
  kind: 'slidelink',
  slideid: `@_player.${name}`,
  slidetitle: title,
  displaytext: title,
  expand: false,
  type: 'slide',
});

/** What a slide says, as its accessible texts tell. */
function textOf(slide: PlacedSlide | undefined): string {
  // An empty `altText` in `vectorData` still hides the object's own, as `??` passes over only null
  // and undefined. A container's text comes before its children's.
  const textsOf = (objects: SlideObjectRecord[]): string[] =>
    objects.flatMap((object) => [
      object.data?.vectorData?.altText ?? object.altText ?? '',
      ...('objects' in object ? textsOf(object.objects) : []),
    ]);
  const layers = slide?.record.slideLayers ?? [];
  const texts = layers.flatMap((layer) => textsOf(layer.objects));
  // Objects without words gave empty strings, which would leave doubled spaces.
  return texts.filter(Boolean).join(' ');
}
