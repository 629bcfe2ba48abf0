// The style sheet above this script is asked for once more where it has failed. Browsers hold up the script
// until the sheet has come or failed, and the player until what is written here has.
const script = document.currentScript as HTMLScriptElement;
const { href, sheet } = script.previousElementSibling as HTMLLinkElement;
// At another address: some browsers remember what has failed.
if (isMissing()) document.write(`<link rel="stylesheet" href="${href}?again">`);

function isMissing(): boolean {
  try {
    return !sheet?.cssRules.length;
  } catch {
    // Nor can scripts read a sheet of the disk, or any in a sandbox without an origin.
    return self.origin !== 'null';
  }
}
