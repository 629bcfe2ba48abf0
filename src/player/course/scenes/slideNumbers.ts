import type { Slide } from '../slide/Slide.ts';
import type { Presentation } from './Presentation.ts';
import type { Frame, MenuLink } from './playerGlobals.ts';
import type { Scene } from './Scene.ts';

/** Where a slide stands in the menu. */
interface MenuPlace {
  title?: string;
  /** The way to it, such as "2.1". */
  reference: string;
  /** The top-level entry above it, from 1. */
  section: number;
  /** From 1; 0 for a slide that does not count. */
  number: number;
  numberInSection: number;
}

/** Where a slide stands in the course. Numbers begin at 1; a slide that does not count has 0. */
export interface SlideNumbers {
  scene: Scene;
  number: number;
  numberInScene: number;
  isCounted: boolean;
  menu?: MenuPlace;
}

/** The slides of messages have none. */
export function numberSlides(presentation: Presentation, frame: Frame): Map<Slide, SlideNumbers> {
  const numbers = new Map<Slide, SlideNumbers>();
  let number = 0;
  for (const scene of presentation.scenes().getNonMessageScenes()) {
    let numberInScene = 0;
    for (const slide of inOrder(scene)) {
      const isCounted = slide.includeInSlideCounts() === true;
      if (isCounted) {
        number += 1;
        numberInScene += 1;
      }
      numbers.set(slide, {
        scene,
        isCounted,
        number: isCounted ? number : 0,
        numberInScene: isCounted ? numberInScene : 0,
      });
    }
  }
  numberMenu(numbers, frame);
  return numbers;
}

/** As the author has ordered them, the drawn ones in the place of their draw. */
function inOrder(scene: Scene): Slide[] {
  const placeOf = (slide: Slide): number => {
    const draw = slide.getSlideDraw();
    return draw
      ? (draw.slideNumberInScene() ?? 0) + slide.index()
      : (slide.slideNumberInScene() ?? 0);
  };
  return scene.getAllSlides().sort((a, b) => placeOf(a) - placeOf(b));
}

/** A slide that stands in the menu twice has its last place there. */
function numberMenu(numbers: Map<Slide, SlideNumbers>, frame: Frame): void {
  const byPath = new Map<string | null | undefined, SlideNumbers>(
    [...numbers].map(([slide, own]) => [slide.absoluteId, own]),
  );
  let number = 0;
  frame
    .navData()
    .outline()
    .links()
    .forEach((top, place) => {
      let numberInSection = 0;
      const visit = (link: MenuLink, reference: string): void => {
        const own = byPath.get(link.slideid());
        if (own) {
          if (own.isCounted) {
            number += 1;
            numberInSection += 1;
          }
          own.menu = {
            title: link.displaytext(),
            reference,
            section: place + 1,
            number: own.isCounted ? number : 0,
            numberInSection: own.isCounted ? numberInSection : 0,
          };
        }
        link.links().forEach((child, index) => {
          visit(child, `${reference}.${index + 1}`);
        });
      };
      visit(top, String(place + 1));
    });
}
