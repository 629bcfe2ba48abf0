import { backtick, throwError } from '../../helpers/errorManager.ts';
import { extendView } from '../../helpers/viewOverride.ts';
import { BaseView } from '../BaseView.ts';
import type { InnardProps } from './slideObject/innard.ts';

/** A box with the name of a kind that this player has no view for. */
export class PlaceHolderSlideObject extends BaseView<InnardProps> {
  static {
    extendView(this, { displayName: 'PlaceHolderSlideObject' });
  }

  override willMount(): void {
    const { model } = this.props;
    report('no view for the kind', backtick(model.kind()), 'of', backtick(model.absoluteId));
  }
}

const report = throwError('PlaceHolderSlideObject')('willMount');
