import type { BaseView } from '../../view/BaseView.ts';
import { PresenterView } from './PresenterView.tsx';
import type { SlidePresenter } from './slidePresenter.ts';

/** In a view that knows who presents the slide; nothing when nobody does. */
export function PresenterOfSlide({ view }: { view: Pick<BaseView, 'ref'> & SlidePresenter }) {
  if (!view.hasPresenter() && !view.hasVideo()) return null;
  return (
    <PresenterView
      ref={view.ref('presenter')}
      presenter={view.getSlidePresenter()}
      video={view.getSlidePresenterVideo()}
    />
  );
}
