import { VideoSlideObjectView } from '../media/VideoSlideObjectView.tsx';
import { AnnotationSlideObjectView } from './annotations/AnnotationSlideObjectView.tsx';
import { ButtonSlideObjectView } from './ButtonSlideObjectView.tsx';
import { DropListSlideObjectView } from './controls/DropListSlideObjectView.tsx';
import { TextInputSlideObjectView } from './controls/TextInputSlideObjectView.tsx';
import { DragitemSlideObjectView } from './dragdrop/DragitemSlideObjectView.tsx';
import { DropareaSlideObjectView } from './dragdrop/DropareaSlideObjectView.tsx';
import { ExpandingLabelSlideObjectView } from './ExpandingLabelSlideObjectView.tsx';
import { GroupingSlideObjectView } from './GroupingSlideObjectView.tsx';
import { ImageSlideObjectView } from './ImageSlideObjectView.tsx';
import { setInnardViews } from './innard.ts';
import { ScrollAreaSlideObjectView } from './ScrollAreaSlideObjectView.tsx';
import { SlideFrameSlideObjectView } from './SlideFrameSlideObjectView.tsx';
import { StateGroupSlideObjectView } from './StateGroupSlideObjectView.tsx';
import { SequenceCtrlSlideObjectView } from './sequence/SequenceCtrlSlideObjectView.tsx';
import { VectorSlideObjectView } from './VectorSlideObjectView.tsx';
import { WebObjectSlideObjectView } from './WebObjectSlideObjectView.tsx';

/** What draws each kind of object. */
setInnardViews({
  annotation: AnnotationSlideObjectView,
  button: ButtonSlideObjectView,
  droplist: DropListSlideObjectView,
  expandinglabel: ExpandingLabelSlideObjectView,
  dragitem: DragitemSlideObjectView,
  droparea: DropareaSlideObjectView,
  image: ImageSlideObjectView,
  objgroup: GroupingSlideObjectView,
  scrollarea: ScrollAreaSlideObjectView,
  sequencectrl: SequenceCtrlSlideObjectView,
  shufflegroup: GroupingSlideObjectView,
  slideframe: SlideFrameSlideObjectView,
  stategroup: StateGroupSlideObjectView,
  textinput: TextInputSlideObjectView,
  vectorshape: VectorSlideObjectView,
  video: VideoSlideObjectView,
  webobject: WebObjectSlideObjectView,
});
