/** From the hidden page that sends usage metrics to the course around it. */
export function tellPlayer(message: 'loaded' | 'xhr sent'): void {
  if ('postMessage' in parent) parent.postMessage({ id: location.hash.slice(1), message }, '*');
}
