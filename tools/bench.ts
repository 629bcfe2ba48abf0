// npm run bench: how fast the player is, each figure beside one that tells what it is worth.
// "npm run bench engine" measures the models alone, "npm run bench screen" the player in Chromium.
const [part] = process.argv.slice(2);
if (part !== 'screen') {
  await import('./bench/engine.ts');
  await import('./bench/questions.ts');
}
if (part !== 'engine') {
  await import('./bench/screen.ts');
  await import('./bench/collisions.ts');
}
// The courses that were opened here would be stored every minute.
process.exit();
