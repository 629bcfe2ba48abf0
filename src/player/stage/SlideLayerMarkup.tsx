/*
 * Draws a slide layer from its view: the objects, the background and the sounds. The view's state
 * decides which of them exist, and the view's visibility is handed down to objects and sounds.
 */
import { viewClass } from '../view/registry.ts';
import { BackgroundOf } from './backgroundsMarkup.tsx';
import type { SlideLayerView } from './SlideLayerView.ts';

export function SlideLayer(view: SlideLayerView) {
  const { model, width, height, winScale } = view.props;
  // Two separate switches: renderChildren brings in the objects, the background and the modal
  // backdrop, while audio brings in the players alone.
  const { depth, audio, renderChildren } = view.state;
  return (
    <div
      ref={view.ref('contentArea')}
      class={`slide-layer ${view.isBaseLayer() ? 'base-layer ' : ''}${view.displayClass()}`}
      style={{
        pointerEvents: model.isPenetrable() ? 'none' : 'auto',
        zIndex: depth,
        width: `${width * winScale}px`,
        height: `${height * winScale}px`,
      }}
    >
      {renderChildren && model.modal() && <div class="layer-modal-bg" />}
      {renderChildren && objects(view)}
      {renderChildren && <BackgroundOf view={view} model={model} winScale={winScale} />}
      {audio && sounds(view)}
    </div>
  );
}

/**
 * The key follows the object and the ref follows its position, so `obj0` is the first object in
 * the model's list.
 */
function objects(view: SlideLayerView) {
  const { model, winScale, slideFrame } = view.props;
  const SlideObject = viewClass('views/presentation/SlideObject');
  return model
    .objects()
    .map((object, index) => (
      <SlideObject
        key={object.absoluteId}
        ref={view.ref(`obj${index}`)}
        model={object}
        winScale={winScale}
        slideVisible={view.isVisible()}
        slideFrame={slideFrame}
      />
    ));
}

/**
 * The players sit in a hidden box. With objectVisible fixed to true, slideVisible is the flag that
 * changes with the layer.
 */
function sounds(view: SlideLayerView) {
  const { model } = view.props;
  const AudioPlayer = viewClass('views/presentation/AudioPlayer');
  return (
    <div class="hidden" ref={view.ref('allAudio')}>
      {model.audiolib().map((audio, index) => (
        <AudioPlayer
          key={index}
          ref={view.ref(`audio${index}`)}
          model={audio}
          slideVisible={view.isVisible()}
          objectVisible={true}
          timeline={model.timeline()}
        />
      ))}
    </div>
  );
}
