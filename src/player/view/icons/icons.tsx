// Every pictogram of the player, by the name that `IconView` makes of its type.
export * from './frameIcons.tsx';
export * from './navigationIcons.tsx';
export * from './playbackIcons.tsx';
export * from './windowIcons.tsx';
