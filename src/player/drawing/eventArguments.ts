declare module '../base/eventArguments.ts' {
  interface EventArguments {
    /** A link of a text is pressed, entered or left. */
    textHit: [linkId: string];
    textOut: [linkId: string];
    textOver: [linkId: string];
  }
}

export {};
