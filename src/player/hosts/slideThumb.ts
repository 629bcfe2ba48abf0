import { windowManager } from '../course/windows/windowManager.ts';

/** The slide on top as a page of its own, which scales with its window. */
export interface SlideSnapshot {
  /** Of the authored slide. Nothing, like the page, as long as there is none. */
  width?: number;
  height?: number;
  html: string | null;
}

/** What the view of a slide tells of itself. */
interface SlideView {
  el?: HTMLElement;
  props: { winScale?: number };
}

/** Pictures on which the shapes of all slides draw. */
const LIBRARIES = ['svg-library', 'mask-library'];
const PREFIXES = ['-webkit-', '-moz-', '-ms-', ''];
const TRANSFORM = /(^|;)\s*(?:-webkit-|-moz-|-ms-)?(transform(?:-origin)?)\s*:\s*([^;]*)/g;

export const slideThumb = {
  generate(): SlideSnapshot {
    const slide = windowManager.getCurrentWindowSlide();
    const view = slide?.currView as SlideView | null | undefined;
    if (!slide || !view?.el) return { html: null };
    const width = slide.get('width');
    const height = slide.get('height');
    const scale = view.props.winScale ?? 1;
    const libraries = LIBRARIES.map((id) => document.getElementById(id)?.outerHTML ?? '');
    const content = stillOf(view.el).innerHTML + libraries.join('');
    return { width, height, html: page(content, width * scale, height * scale) };
  },
};

/** A copy that looks the same in every browser, and in which nothing plays. */
function stillOf(root: HTMLElement): HTMLElement {
  const copy = root.cloneNode(true) as HTMLElement;
  for (const element of copy.querySelectorAll('[style]')) {
    element.setAttribute('style', withPrefixes(element.getAttribute('style') ?? ''));
  }
  // What the learner has entered is no part of the markup by itself.
  for (const input of copy.querySelectorAll('input')) input.setAttribute('value', input.value);
  for (const area of copy.querySelectorAll('textarea')) area.textContent = area.value;
  const videos = [...root.querySelectorAll('video')];
  const frames = new Map(videos.map((video) => [video.currentSrc, frameOf(video)]));
  copy.querySelectorAll('video').forEach((video, place) => {
    const frame = frames.get(videos[place]?.currentSrc ?? '');
    if (frame) video.replaceWith(pictureFor(video, frame));
  });
  return copy;
}

const withPrefixes = (style: string): string =>
  style.replace(TRANSFORM, (_, start: string, name: string, value: string) => {
    const declarations = PREFIXES.map((prefix) => `${prefix}${name}: ${value}`);
    return `${start} ${declarations.join('; ')}`;
  });

/** Nothing for a video of another site: browsers keep its pictures from the page. */
function frameOf(video: HTMLVideoElement): string | undefined {
  const canvas = document.createElement('canvas');
  canvas.width = video.clientWidth;
  canvas.height = video.clientHeight;
  try {
    canvas.getContext('2d')?.drawImage(video, 0, 0, canvas.width, canvas.height);
    return canvas.toDataURL('image/jpeg', 0.8);
  } catch {
    return undefined;
  }
}

function pictureFor(video: HTMLVideoElement, frame: string): HTMLImageElement {
  const picture = document.createElement('img');
  for (const name of ['class', 'style']) picture.setAttribute(name, video.getAttribute(name) ?? '');
  picture.src = frame;
  return picture;
}

const page = (content: string, width: number, height: number): string => `<!DOCTYPE html>
<html>
<head>
<meta charset="utf-8">
<link rel="stylesheet" href="html5/lib/stylesheets/main.min.css">
<link rel="stylesheet" href="html5/data/css/output.min.css">
<style>
* { margin: 0; padding: 0; pointer-events: none !important; }
.slide-thumb { position: absolute; top: 0; left: 0; width: ${width}px; height: ${height}px; }
</style>
</head>
<body>
<div class="slide-thumb">${content}</div>
<script>
(function () {
  var style = document.querySelector('.slide-thumb').style;
  var last;
  function set(name, value) {
    ${JSON.stringify(PREFIXES)}.forEach(function (prefix) { style.setProperty(prefix + name, value); });
  }
  function fit() {
    var scale = Math.min(innerHeight / ${height}, innerWidth / ${width});
    if (scale !== last) set('transform', 'scale(' + scale + ')');
    last = scale;
  }
  set('transform-origin', '0 0');
  fit();
  addEventListener('resize', fit);
})();
</script>
</body>
</html>
`;
