/*
 * Stands in for an object whose kind has no view: it reports the kind and the object's id before
 * mounting, then draws a box of the object's size with the kind as its text.
 */
import { backtick, throwError } from '../../base/errorManager.ts';
import { BaseView } from '../../view/BaseView.ts';
import { extendView } from '../../view/viewOverride.ts';
import type { InnardProps } from './innard.ts';

/** A box with the name of a kind that this player has no view for. */
export class PlaceHolderSlideObjectView extends BaseView<InnardProps> {
  static {
    extendView(this, { displayName: 'PlaceHolderSlideObject', template: markup });
  }

  override willMount(): void {
    const { model } = this.props;
    report('no view for the kind', backtick(model.kind()), 'of', backtick(model.absoluteId));
  }
}

/**
 * May stand below the class, because it is read only when a view mounts, after the module has run.
 */
const report = throwError('PlaceHolderSlideObject')('willMount');

function markup(view: PlaceHolderSlideObjectView) {
  const { model, winScale } = view.props;
  const size = { width: `${model.width() * winScale}px`, height: `${model.height() * winScale}px` };
  return (
    <div class="placeholder-object" style={size}>
      {model.kind()}
    </div>
  );
}
