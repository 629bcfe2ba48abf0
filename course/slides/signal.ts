import { goTo } from '../../tools/course/actions.ts';
import { questionSlide } from '../questions.ts';

/** A question with two tries. Each answer opens a layer of its own. */
export const signal = questionSlide({
  name: 'signal',
  title: 'One short blast',
  question: 'The ferry gives one short blast of her horn.\nWhat is she telling you?',
  choices: ['I am turning to starboard', 'I am turning to port', 'I am going backwards'],
  right: [0],
  tries: 2,
  lesson: 'One blast means starboard, two mean port, and three say that the engines go astern.',
  next: goTo('exam'),
});
