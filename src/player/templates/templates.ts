import { App, AppMobile } from './App.tsx';
import { Container } from './player/Container.tsx';
import {
  CloseIcon,
  CloseIconMobile,
  DisabledOrientationIcon,
  PlaybackResetIcon,
} from './player/icons.tsx';
import {
  SlideLoaderIndicator,
  SlideLoaderOverlay,
  SlideLockCursor,
  SlideLockCursorMobile,
} from './player/loader.tsx';
import { MobileDisabledOrientation, MobileStartOverlay } from './player/startOverlay.tsx';
import {
  LinearBackgroundGradient,
  SlideBackground,
  SlideWindowBackground,
  VectorSlideBackground,
} from './presentation/backgrounds.tsx';
import { MainWindow, MainWindowMobile } from './presentation/MainWindow.tsx';
import { ObjectSlideBackground } from './presentation/ObjectSlideBackground.tsx';
import {
  ButtonSlideObject,
  GroupingSlideObject,
  PlaceHolderSlideObject,
  PresentationOverlay,
  StateGroupSlideObject,
} from './presentation/objects.tsx';
import { Slide } from './presentation/Slide.tsx';
import { SlideContainer } from './presentation/SlideContainer.tsx';
import { SlideLayer } from './presentation/SlideLayer.tsx';
import { SlideObject } from './presentation/SlideObject.tsx';
import { VariableText, VectorText } from './presentation/texts.tsx';
import { LightBox, MessageWindow } from './presentation/windows.tsx';
import { SvgLibrary } from './SvgLibrary.tsx';

/**
 * What draws each view, by the view's name. A name that ends in "Mobile" is the variant for
 * mobile devices.
 */
export const templates = {
  App,
  AppMobile,
  ButtonSlideObject,
  CloseIcon,
  CloseIconMobile,
  Container,
  DisabledOrientationIcon,
  GroupingSlideObject,
  LightBox,
  LinearBackgroundGradient,
  MainWindow,
  MainWindowMobile,
  MessageWindow,
  MobileDisabledOrientation,
  MobileStartOverlay,
  ObjectSlideBackground,
  PlaceHolderSlideObject,
  PlaybackResetIcon,
  PresentationOverlay,
  Slide,
  SlideBackground,
  SlideContainer,
  SlideLayer,
  SlideLoaderIndicator,
  SlideLoaderOverlay,
  SlideLockCursor,
  SlideLockCursorMobile,
  SlideObject,
  SlideWindowBackground,
  StateGroupSlideObject,
  SvgLibrary,
  VariableText,
  VectorSlideBackground,
  VectorText,
};
