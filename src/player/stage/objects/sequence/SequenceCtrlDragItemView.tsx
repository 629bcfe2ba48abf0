/*
 * Draws one item of a sequence as a DragdropShape in the word bank's style. Its only state is
 * whether the pointer is over it, which the shape reports and the markup feeds back into the look.
 */
import type { ListItem, NamedFill } from '../../../../course-data/index.ts';
import { BaseView, type ViewProps } from '../../../view/BaseView.ts';
import { extendView } from '../../../view/viewOverride.ts';
import { DragdropShape } from '../dragdrop/DragdropShape.tsx';

interface Props extends ViewProps {
  id: string;
  item: ListItem;
  width: number;
  winScale: number;
  colors?: readonly NamedFill[];
  /**
   * Only masks the hover in the look. The state follows the pointer even while this is false.
   */
  isEnabled: boolean;
}

interface State {
  hovered: boolean;
}

/** What the learner drags from place to place of a sequence. */
export class SequenceCtrlDragItemView extends BaseView<Props, State> {
  static {
    extendView(this, { displayName: 'SequenceCtrlDragItem', template: markup });
  }
}

/**
 * Has to stay a function declaration: the static block above uses it before this point is reached,
 * when a const would not be initialised yet.
 */
function markup(view: SequenceCtrlDragItemView) {
  const { id, item, width, winScale, colors, isEnabled } = view.props;
  const { textdata } = item;
  return (
    <DragdropShape
      id={id}
      width={width}
      height={textdata.height ?? 0}
      winScale={winScale}
      text={textdata.type === 'vectortext' ? textdata.vectortext.pr : undefined}
      xOff={textdata.xPos}
      yOff={textdata.yPos}
      colors={colors}
      look={{ style: 'wordbank', hovered: isEnabled && view.state.hovered }}
      onOver={() => view.setState({ hovered: true })}
      onOut={() => view.setState({ hovered: false })}
    />
  );
}
