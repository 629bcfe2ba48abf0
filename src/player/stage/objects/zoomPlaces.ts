/** A rectangle of the page, in its pixels. */
export interface Area {
  left: number;
  top: number;
  width: number;
  height: number;
}

/** Where the enlarged picture lies and how large it shows. It scales about its centre. */
export interface ZoomPlace {
  x: number;
  y: number;
  scaleX: number;
  scaleY: number;
}

interface Surroundings {
  /** The enlarged picture has to stay inside this. */
  container: Area;
  /** The picture is placed from its corner. */
  parent: Area;
  /** What the learner sees before. */
  object: Area;
  /** Kept free at the edges of the container. */
  margin: number;
}

type Size = Pick<Area, 'width' | 'height'>;

/**
 * The picture grows from the object's place, as large as it is and as the container allows. It is
 * moved only as far as it would reach beyond an edge.
 */
export function zoomPlaces(
  picture: Size,
  { container, parent, object, margin }: Surroundings,
): { start: ZoomPlace; end: ZoomPlace } {
  const scale = Math.min(
    1,
    (container.width - 2 * margin) / picture.width,
    (container.height - 2 * margin) / picture.height,
  );
  const along = (side: 'left' | 'top', length: 'width' | 'height') => {
    const space = container[length];
    const size = picture[length];
    const place = object[side] - container[side] - (size - object[length]) / 2;
    // A picture that shows smaller than it is has free space around it.
    const free = (size - size * scale) / 2;
    const isBeyondEnd = place + size + margin > space;
    const fitted = isBeyondEnd ? space - margin - size + free : place;
    const shift = container[side] - parent[side];
    return { start: place + shift, end: (place < margin ? margin - free : fitted) + shift };
  };
  const x = along('left', 'width');
  const y = along('top', 'height');
  return {
    start: {
      x: x.start,
      y: y.start,
      scaleX: object.width / picture.width,
      scaleY: object.height / picture.height,
    },
    end: { x: x.end, y: y.end, scaleX: scale, scaleY: scale },
  };
}
