/*
 * Lays out four sheets of text in two columns, each made of a panel, a heading and a rich text by
 * one helper. The sheets show numbered steps, links, text from right to left and a long text in a
 * small space. The links on one sheet each hide one answer and show the other; both answers stand
 * in the same spot and wait out of sight until then.
 */
import type { BlockStyle } from '../../src/course-data/index.ts';
import { hide, show } from '../../tools/course/actions.ts';
import { type RichText, richText } from '../../tools/course/richText.ts';
import type { Slide } from '../../tools/course/slide.ts';
import type { StageObject } from '../../tools/course/stageObject.ts';
import { colours, fonts, type } from '../look.ts';
import { margin, panel, stop, text } from '../parts.ts';

/**
 * The style of a sheet that names none, and the base for the greeting, which changes only font and
 * size.
 */
const body = { ...type.body, colour: colours.ink };
/**
 * Left and right inside a sheet, so it comes off the width twice: 544 - 64 leaves 480 for the
 * text.
 */
const PADDING = 32;

interface Notice extends Omit<RichText, 'style'> {
  /**
   * Drawn as a text of its own, named after the sheet with `Title` added, and not handed on to
   * `richText`.
   */
  title: string;
  /**
   * Replaces the default as a whole and is not merged with it, so a sheet that wants to change one
   * thing has to spread `body` itself.
   */
  style?: RichText['style'];
}

/** A text on a sheet of its own. */
const notice = ({ title, name, x, y, width, height, style = body, ...rest }: Notice) => [
  panel({ name: `${name}Sheet`, x, y, width, height }),
  text({
    name: `${name}Title`,
    x: x + PADDING,
    y: y + 24,
    width: width - 2 * PADDING,
    text: title,
    style: type.heading,
  }),
  richText({
    name,
    x: x + PADDING,
    y: y + 64,
    width: width - 2 * PADDING,
    height: height - 64 - 24,
    style,
    ...rest,
  }),
];

/**
 * A hanging indent: the first line starts at 0, where the number stands, and the lines after it at
 * 42. A paragraph without this spread, such as the third one of the drill, gets neither number nor
 * indent. The type spells the marker's `color` differently from the `colour` of the text styles.
 */
const step: BlockStyle = {
  leadingMargin: 42,
  firstLineMargin: 0,
  spacingAfter: 3,
  listStyle: { listType: 'listNumberedAsArabic', listTypeFormat: 'period', color: colours.sea },
};

/**
 * The `id` must be a key in the `links` of the same notice, where the actions for a press are
 * listed.
 */
const link = (id: string, text: string, colour: string) => ({
  text,
  link: id,
  style: { colour },
  extras: { fontIsUnderline: true },
});

/**
 * Placed by hand on the lost and found sheet, which runs from 200 to 392. Moving that sheet does
 * not move the answers. As both share one place, each link hides the other answer, or the two
 * would lie on top of each other.
 */
const answer = (name: string, words: string): StageObject =>
  text({
    name,
    x: 656 + PADDING,
    y: 348,
    width: 480,
    text: words,
    style: type.small,
    extras: { appears: 'later' },
  });

/** What a text can be: lists, links, two directions, and smaller than it was meant to be. */
export const notices: Slide = {
  name: 'notices',
  title: 'The notice board',
  background: colours.paper,
  objects: [
    ...stop('The notice board', 'Every sheet is set in a way of its own.'),
    ...notice({
      name: 'drill',
      title: 'When the horn sounds',
      x: margin,
      y: 200,
      width: 544,
      height: 264,
      paragraphs: [
        { ...step, text: 'Put on your life jacket and close it at the front.' },
        { ...step, text: 'Walk, don’t run, to the boats.' },
        { spacingAfter: 3, text: 'There is time to help somebody else.' },
        { ...step, text: 'Sit down where the crew shows you, and keep your hands inside.' },
      ],
    }),
    ...notice({
      name: 'lost',
      title: 'Lost and found',
      x: 656,
      y: 200,
      width: 544,
      height: 192,
      paragraphs: [
        {
          text: [
            'We have found ',
            link('glove', 'a red glove ', '#B23A1E'),
            link('parrot', 'and a green parrot', colours.sea),
            '. Whose are they?',
          ],
        },
      ],
      links: {
        glove: [hide('parrotAnswer'), show('gloveAnswer')],
        parrot: [hide('gloveAnswer'), show('parrotAnswer')],
      },
    }),
    answer('gloveAnswer', 'It is for a left hand, and still warm.'),
    answer('parrotAnswer', 'It says that it belongs to nobody.'),
    ...notice({
      name: 'greeting',
      title: 'In the captain’s words',
      x: 656,
      y: 416,
      width: 544,
      height: 232,
      style: { ...body, font: fonts.hebrew, size: 20 },
      paragraphs: [
        {
          flowDirection: 'rightToLeft',
          text: [
            'שמי ',
            { text: 'Leila Mansour', style: { font: fonts.strong, colour: colours.sea } },
            ' ואני הקברניטה שלכם היום, מן הרציף ועד המגדלור',
          ],
          spacingAfter: 3,
        },
        { ...step, flowDirection: 'rightToLeft', text: 'כובע לשמש' },
        { ...step, flowDirection: 'rightToLeft', text: 'מעיל לרוח' },
      ],
    }),
    ...notice({
      name: 'rules',
      title: 'House rules',
      x: margin,
      y: 488,
      width: 544,
      height: 160,
      paragraphs: [
        {
          text: 'This sheet is too small for its text, so the text is smaller, too. Please do not feed the gulls, lean over the rail, or ask the cook what is in the soup. Dogs sleep beside their people, and the captain not at all.',
        },
      ],
    }),
  ],
};
