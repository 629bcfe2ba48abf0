/** What a page holds on to, counted by the browser after it has cleared away all it can. */
export interface Held {
  /** Bytes of script objects. */
  memory: number;
  /** On elements, the document and the window. */
  listeners: number;
  /** Nodes of the document, and those that scripts still hold. */
  nodes: number;
}

/** A connection to the browser's debugging protocol for one page. */
interface Client {
  send(method: 'HeapProfiler.collectGarbage'): Promise<unknown>;
  send(method: 'Performance.enable', options: { timeDomain: 'threadTicks' }): Promise<unknown>;
  send(method: 'Performance.getMetrics'): Promise<{ metrics: { name: string; value: number }[] }>;
}

export async function held(client: Client): Promise<Held> {
  await client.send('HeapProfiler.collectGarbage');
  const { JSHeapUsedSize = 0, JSEventListeners = 0, Nodes = 0 } = await readMetrics(client);
  return { memory: JSHeapUsedSize, listeners: JSEventListeners, nodes: Nodes };
}

/** The browser's own counters, by name. Durations are seconds that the page's thread has worked. */
export async function readMetrics(client: Client): Promise<Record<string, number>> {
  await client.send('Performance.enable', { timeDomain: 'threadTicks' });
  const { metrics } = await client.send('Performance.getMetrics');
  return Object.fromEntries(metrics.map(({ name, value }) => [name, value]));
}
