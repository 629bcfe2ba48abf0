/** Not built yet: decoded sounds. Drops the one of this address. */
export function wipeFromBuffer(_url: string): void {}
