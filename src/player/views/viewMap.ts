/*
 * Binds the module ids of views to their classes and hands the table to the registry as soon as it
 * is loaded. Several ids may share one class: those of views still to be built lead to NotBuilt,
 * which draws nothing and reports nothing, and scroll areas are drawn as plain groups.
 * PlaceHolderSlideObject differs from NotBuilt in that it reports the kind it stands in for. When
 * a view gets built, its class replaces NotBuilt beside the same id, so whoever asks by id need
 * not change.
 */
import { App } from './App.ts';
import { NotBuilt } from './NotBuilt.ts';
import { Container } from './player/Container.ts';
import { Icon } from './player/Icon.ts';
import { MobileDisabledOrientation } from './player/MobileDisabledOrientation.ts';
import { MobileStartOverlay } from './player/MobileStartOverlay.ts';
import { SlideLoaderIndicator } from './player/SlideLoaderIndicator.ts';
import { SlideLoaderOverlay } from './player/SlideLoaderOverlay.ts';
import { ButtonSlideObject } from './presentation/ButtonSlideObject.ts';
import { GroupingSlideObject } from './presentation/GroupingSlideObject.ts';
import { LightBox } from './presentation/LightBox.ts';
import { LinearBackgroundGradient } from './presentation/LinearBackgroundGradient.ts';
import { MainWindow } from './presentation/MainWindow.ts';
import { MessageWindow } from './presentation/MessageWindow.ts';
import { ObjectSlideBackground } from './presentation/ObjectSlideBackground.ts';
import { PlaceHolderSlideObject } from './presentation/PlaceHolderSlideObject.ts';
import { PresentationOverlay } from './presentation/PresentationOverlay.ts';
import { Slide } from './presentation/Slide.ts';
import { SlideBackground } from './presentation/SlideBackground.ts';
import { SlideContainer } from './presentation/SlideContainer.ts';
import { SlideLayer } from './presentation/SlideLayer.ts';
import { SlideLockCursor } from './presentation/SlideLockCursor.ts';
import { SlideObject } from './presentation/SlideObject.ts';
import { SlideWindowBackground } from './presentation/SlideWindowBackground.ts';
import { StateGroupSlideObject } from './presentation/StateGroupSlideObject.ts';
import { VariableText } from './presentation/VariableText.ts';
import { VectorBackground } from './presentation/VectorBackground.ts';
import { VectorSlideBackground } from './presentation/VectorSlideBackground.ts';
import { VectorSlideObject } from './presentation/VectorSlideObject.ts';
import { VectorText } from './presentation/VectorText.ts';
import { VectorTextItem } from './presentation/VectorTextItem.ts';
import { setViewMap } from './registry.ts';
import { SvgLibrary } from './SvgLibrary.ts';

/**
 * The class that answers each view's module id. Where the theme has a variant of a view, the
 * variant stands here.
 */
export const viewMap = {
  'views/App': App,
  'views/SvgLibrary': SvgLibrary,
  'views/player/Bottombar': NotBuilt,
  'views/player/CaptionBtn': NotBuilt,
  'views/player/Captions': NotBuilt,
  'views/player/Container': Container,
  'views/player/Icon': Icon,
  'views/player/MobileDisabledOrientation': MobileDisabledOrientation,
  'views/player/MobileStartOverlay': MobileStartOverlay,
  'views/player/Sidebar': NotBuilt,
  'views/player/SlideLoaderIndicator': SlideLoaderIndicator,
  'views/player/SlideLoaderOverlay': SlideLoaderOverlay,
  'views/player/SlideRelatedActions': NotBuilt,
  'views/player/Timer': NotBuilt,
  'views/player/Topbar': NotBuilt,
  'views/player/UiMobile': NotBuilt,
  'views/presentation/AnnotationSlideObject': NotBuilt,
  'views/presentation/AudioPlayer': NotBuilt,
  'views/presentation/ButtonSlideObject': ButtonSlideObject,
  'views/presentation/DragitemSlideObject': NotBuilt,
  'views/presentation/DropListSlideObject': NotBuilt,
  'views/presentation/DropareaSlideObject': NotBuilt,
  'views/presentation/ExpandingLabelSlideObject': NotBuilt,
  'views/presentation/GroupingSlideObject': GroupingSlideObject,
  'views/presentation/ImageSlideObject': NotBuilt,
  'views/presentation/LightBox': LightBox,
  'views/presentation/LinearBackgroundGradient': LinearBackgroundGradient,
  'views/presentation/MainWindow': MainWindow,
  'views/presentation/MessageWindow': MessageWindow,
  'views/presentation/ObjectSlideBackground': ObjectSlideBackground,
  'views/presentation/PlaceHolderSlideObject': PlaceHolderSlideObject,
  'views/presentation/PopupWindow': NotBuilt,
  'views/presentation/PresentationOverlay': PresentationOverlay,
  'views/presentation/RichVariableText': NotBuilt,
  // It does not scroll yet.
  'views/presentation/ScrollAreaSlideObject': GroupingSlideObject,
  'views/presentation/SequenceCtrlSlideObject': NotBuilt,
  'views/presentation/Slide': Slide,
  'views/presentation/SlideBackground': SlideBackground,
  'views/presentation/SlideContainer': SlideContainer,
  'views/presentation/SlideFrameSlideObject': NotBuilt,
  'views/presentation/SlideLayer': SlideLayer,
  'views/presentation/SlideLockCursor': SlideLockCursor,
  'views/presentation/SlideObject': SlideObject,
  'views/presentation/SlideWindowBackground': SlideWindowBackground,
  'views/presentation/StateGroupSlideObject': StateGroupSlideObject,
  'views/presentation/TextInputSlideObject': NotBuilt,
  'views/presentation/VariableText': VariableText,
  'views/presentation/VectorBackground': VectorBackground,
  'views/presentation/VectorSlideBackground': VectorSlideBackground,
  'views/presentation/VectorSlideObject': VectorSlideObject,
  'views/presentation/VectorText': VectorText,
  'views/presentation/VectorTextItem': VectorTextItem,
  'views/presentation/VideoSlideObject': NotBuilt,
  'views/presentation/WebObjectSlideObject': NotBuilt,
};

// Importing this module is enough to fill the registry, so the import has to happen before a view
// is asked for by id. The imports above are evaluated first, and with them the static blocks that
// call `extendView`, so the classes are set up by the time they are handed over. An import of this
// module from one of the views would close a circle, since this module imports them all; the
// registry lets a view be found without that. For example, 'views/player/Timer' is answered by
// NotBuilt, and 'views/presentation/ScrollAreaSlideObject' by GroupingSlideObject.
setViewMap(viewMap);
