import { VideoSlideObjectView } from '../media/VideoSlideObjectView.tsx';
import { AnnotationSlideObjectView } from './annotations/AnnotationSlideObjectView.tsx';
import { ButtonSlideObjectView } from './ButtonSlideObjectView.tsx';
import { DropListSlideObjectView } from './controls/DropListSlideObjectView.tsx';
import { TextInputSlideObjectView } from './controls/TextInputSlideObjectView.tsx';
import { ExpandingLabelSlideObjectView } from './ExpandingLabelSlideObjectView.tsx';
import { GroupingSlideObjectView } from './GroupingSlideObjectView.tsx';
import { ImageSlideObjectView } from './ImageSlideObjectView.tsx';
import { setInnardViews } from './innard.ts';
import { SlideFrameSlideObjectView } from './SlideFrameSlideObjectView.tsx';
import { StateGroupSlideObjectView } from './StateGroupSlideObjectView.tsx';
import { VectorSlideObjectView } from './VectorSlideObjectView.tsx';
import { WebObjectSlideObjectView } from './WebObjectSlideObjectView.tsx';

/** What draws each kind of object. A kind that is missing here gets a box with its name. */
setInnardViews({
  annotation: AnnotationSlideObjectView,
  button: ButtonSlideObjectView,
  droplist: DropListSlideObjectView,
  expandinglabel: ExpandingLabelSlideObjectView,
  image: ImageSlideObjectView,
  objgroup: GroupingSlideObjectView,
  // It does not scroll yet.
  scrollarea: GroupingSlideObjectView,
  shufflegroup: GroupingSlideObjectView,
  slideframe: SlideFrameSlideObjectView,
  stategroup: StateGroupSlideObjectView,
  textinput: TextInputSlideObjectView,
  vectorshape: VectorSlideObjectView,
  video: VideoSlideObjectView,
  webobject: WebObjectSlideObjectView,
});
