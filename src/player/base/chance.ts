/** Numbers from 0 to 1 in no visible order, but the same ones each time for one seed. */
export function chance(seed: number): () => number {
  let state = seed;
  return () => {
    state = (state * 48271) % 2147483647;
    return state / 2147483647;
  };
}
