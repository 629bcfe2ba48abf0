declare module '../base/eventArguments.ts' {
  interface EventArguments {
    'app:brandingColor': [colour: string];
    'mobileStartOverlay:enterThumbView': [];
    'mobileStartOverlay:exitThumbView': [];
    'presentation:enterFullscreen': [];
    'presentation:exitFullscreen': [];
  }
}

export {};
