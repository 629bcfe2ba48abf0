/*
 * Ties the string ids under which views are asked for to the classes that draw them, and hands the
 * whole table to the view registry as the module loads. Code that looks a class up by id, as
 * MainWindowMarkup.tsx does through viewClass, needs no import of the view itself. Several ids
 * share one class: NotBuiltView stands for many of them, and GroupingSlideObjectView answers for
 * scroll areas as well as groups, so a class does not lead back to a single id. The ids are plain
 * strings, and each has to match what the callers write, letter by letter.
 */
import { LinearBackgroundGradientView } from '../drawing/LinearBackgroundGradientView.ts';
import { SvgLibraryView } from '../drawing/SvgLibraryView.ts';
import { VariableTextView } from '../drawing/VariableTextView.ts';
import { VectorTextItemView } from '../drawing/VectorTextItemView.ts';
import { VectorTextView } from '../drawing/VectorTextView.ts';
import { ButtonSlideObjectView } from '../stage/objects/ButtonSlideObjectView.ts';
import { GroupingSlideObjectView } from '../stage/objects/GroupingSlideObjectView.ts';
import { ObjectSlideBackgroundView } from '../stage/objects/ObjectSlideBackgroundView.ts';
import { PlaceHolderSlideObjectView } from '../stage/objects/PlaceHolderSlideObjectView.ts';
import { SlideObjectView } from '../stage/objects/SlideObjectView.ts';
import { StateGroupSlideObjectView } from '../stage/objects/StateGroupSlideObjectView.ts';
import { VectorSlideObjectView } from '../stage/objects/VectorSlideObjectView.ts';
import { PresentationOverlayView } from '../stage/PresentationOverlayView.ts';
import { SlideBackgroundView } from '../stage/SlideBackgroundView.ts';
import { SlideContainerView } from '../stage/SlideContainerView.tsx';
import { SlideLayerView } from '../stage/SlideLayerView.tsx';
import { SlideLockCursorView } from '../stage/SlideLockCursorView.ts';
import { SlideView } from '../stage/SlideView.tsx';
import { SlideWindowBackgroundView } from '../stage/SlideWindowBackgroundView.ts';
import { VectorBackgroundView } from '../stage/VectorBackgroundView.ts';
import { VectorSlideBackgroundView } from '../stage/VectorSlideBackgroundView.ts';
import { IconView } from '../view/icons/IconView.ts';
import { NotBuiltView } from '../view/NotBuiltView.ts';
import { setViewMap } from '../view/registry.ts';
import { AppView } from './AppView.ts';
import { ContainerView } from './ContainerView.ts';
import { MobileDisabledOrientationView } from './mobile/MobileDisabledOrientationView.ts';
import { MobileStartOverlayView } from './mobile/MobileStartOverlayView.ts';
import { SlideLoaderIndicatorView } from './SlideLoaderIndicatorView.ts';
import { SlideLoaderOverlayView } from './SlideLoaderOverlayView.ts';
import { LightBoxView } from './windows/LightBoxView.tsx';
import { MainWindowView } from './windows/MainWindowView.tsx';
import { MessageWindowView } from './windows/MessageWindowView.tsx';

/**
 * The class that answers each view's module id. Where the theme has a variant of a view, the
 * variant stands here.
 */
export const viewMap = {
  'views/App': AppView,
  'views/SvgLibrary': SvgLibraryView,
  'views/player/Bottombar': NotBuiltView,
  'views/player/CaptionBtn': NotBuiltView,
  'views/player/Captions': NotBuiltView,
  'views/player/Container': ContainerView,
  'views/player/Icon': IconView,
  'views/player/MobileDisabledOrientation': MobileDisabledOrientationView,
  'views/player/MobileStartOverlay': MobileStartOverlayView,
  'views/player/Sidebar': NotBuiltView,
  'views/player/SlideLoaderIndicator': SlideLoaderIndicatorView,
  'views/player/SlideLoaderOverlay': SlideLoaderOverlayView,
  'views/player/SlideRelatedActions': NotBuiltView,
  'views/player/Timer': NotBuiltView,
  'views/player/Topbar': NotBuiltView,
  'views/player/UiMobile': NotBuiltView,
  'views/presentation/AnnotationSlideObject': NotBuiltView,
  'views/presentation/AudioPlayer': NotBuiltView,
  'views/presentation/ButtonSlideObject': ButtonSlideObjectView,
  'views/presentation/DragitemSlideObject': NotBuiltView,
  'views/presentation/DropListSlideObject': NotBuiltView,
  'views/presentation/DropareaSlideObject': NotBuiltView,
  'views/presentation/ExpandingLabelSlideObject': NotBuiltView,
  'views/presentation/GroupingSlideObject': GroupingSlideObjectView,
  'views/presentation/ImageSlideObject': NotBuiltView,
  'views/presentation/LightBox': LightBoxView,
  'views/presentation/LinearBackgroundGradient': LinearBackgroundGradientView,
  'views/presentation/MainWindow': MainWindowView,
  'views/presentation/MessageWindow': MessageWindowView,
  'views/presentation/ObjectSlideBackground': ObjectSlideBackgroundView,
  'views/presentation/PlaceHolderSlideObject': PlaceHolderSlideObjectView,
  'views/presentation/PopupWindow': NotBuiltView,
  'views/presentation/PresentationOverlay': PresentationOverlayView,
  'views/presentation/RichVariableText': NotBuiltView,
  // It does not scroll yet.
  'views/presentation/ScrollAreaSlideObject': GroupingSlideObjectView,
  'views/presentation/SequenceCtrlSlideObject': NotBuiltView,
  'views/presentation/Slide': SlideView,
  'views/presentation/SlideBackground': SlideBackgroundView,
  'views/presentation/SlideContainer': SlideContainerView,
  'views/presentation/SlideFrameSlideObject': NotBuiltView,
  'views/presentation/SlideLayer': SlideLayerView,
  'views/presentation/SlideLockCursor': SlideLockCursorView,
  'views/presentation/SlideObject': SlideObjectView,
  'views/presentation/SlideWindowBackground': SlideWindowBackgroundView,
  'views/presentation/StateGroupSlideObject': StateGroupSlideObjectView,
  'views/presentation/TextInputSlideObject': NotBuiltView,
  'views/presentation/VariableText': VariableTextView,
  'views/presentation/VectorBackground': VectorBackgroundView,
  'views/presentation/VectorSlideBackground': VectorSlideBackgroundView,
  'views/presentation/VectorSlideObject': VectorSlideObjectView,
  'views/presentation/VectorText': VectorTextView,
  'views/presentation/VectorTextItem': VectorTextItemView,
  'views/presentation/VideoSlideObject': NotBuiltView,
  'views/presentation/WebObjectSlideObject': NotBuiltView,
};

// Importing this module is enough to register the map, and the call comes after the imports above
// have been evaluated. A view module in that list should therefore look classes up while it
// renders, as MainWindowMarkup.tsx does, and not at its top level, where the map would not be set
// yet. Views that import their parts directly, such as LightBoxView and MainWindowView with their
// slide containers, don't go through the map for them, so changing an entry here leaves what those
// two draw untouched.
setViewMap(viewMap);
