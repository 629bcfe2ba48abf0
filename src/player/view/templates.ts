import { SvgLibrary } from '../drawing/SvgLibraryMarkup.tsx';
import { VariableText, VectorText } from '../drawing/textsMarkup.tsx';
import { App, AppMobile } from '../frame/AppMarkup.tsx';
import { Container } from '../frame/ContainerMarkup.tsx';
import {
  SlideLoaderIndicator,
  SlideLoaderOverlay,
  SlideLockCursor,
  SlideLockCursorMobile,
} from '../frame/loaderMarkup.tsx';
import {
  MobileDisabledOrientation,
  MobileStartOverlay,
} from '../frame/mobile/startOverlayMarkup.tsx';
import {
  LinearBackgroundGradient,
  SlideBackground,
  SlideWindowBackground,
  VectorSlideBackground,
} from '../stage/backgroundsMarkup.tsx';
import { ObjectSlideBackground } from '../stage/objects/ObjectSlideBackgroundMarkup.tsx';
import {
  ButtonSlideObject,
  GroupingSlideObject,
  PlaceHolderSlideObject,
  PresentationOverlay,
  StateGroupSlideObject,
} from '../stage/objects/objectsMarkup.tsx';
import { SlideObject } from '../stage/objects/SlideObjectMarkup.tsx';
import {
  CloseIcon,
  CloseIconMobile,
  DisabledOrientationIcon,
  PlaybackResetIcon,
} from './icons/iconsMarkup.tsx';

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
  LinearBackgroundGradient,
  MobileDisabledOrientation,
  MobileStartOverlay,
  ObjectSlideBackground,
  PlaceHolderSlideObject,
  PlaybackResetIcon,
  PresentationOverlay,
  SlideBackground,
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
