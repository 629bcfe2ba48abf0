// Drawings write attributes under their SVG names, views mostly too. The view layer takes camel
// case as well and gives it the SVG name (`floodColor` is "flood-color", `stdDeviation` stays),
// but it overlooks these.
const names: Record<string, string> = {
  enableBackground: 'enable-background',
  imageRendering: 'image-rendering',
  panose1: 'panose-1',
  renderingIntent: 'rendering-intent',
};

export const attributeName = (key: string): string => names[key] ?? key;
