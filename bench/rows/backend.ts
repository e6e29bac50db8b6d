import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { setTimeout as wait } from 'node:timers/promises';
import { measureInTurns, type Row } from '../row.ts';

const path = '/vma/commerce/v1/vellUSSite/categories/vell_clothing_men/products?pageSize=8&fields=FULL&currentPage=';
const headers = { client: 'vma', region: 'vka', app_version: '6.10.1', 'x-zoz-uniqueid': 'VMA_Bench' };
const requestsPerSecond = 200;

/**
 * Sends 200 requests within a second, without waiting for answers. Resolves to the median response time in
 * milliseconds.
 */
async function measureResponseTime(origin: string): Promise<number> {
  const startTime = performance.now();
  const responseTimes = await Promise.all(
    Array.from({ length: requestsPerSecond }, async (_, i) => {
      const due = startTime + (i * 1000) / requestsPerSecond;
      await wait(Math.max(0, due - performance.now()));
      // Measures from the planned time, so that the delay of a late timer counts. If a timer fires early, measures from
      // the moment when it fires.
      const from = Math.min(due, performance.now());
      const reply = await fetch(`${origin}${path}${i % 10}`, { headers });
      if (!reply.ok) throw new Error(`The back end answered ${reply.status}`);
      await reply.arrayBuffer();
      return performance.now() - from;
    }),
  );
  return responseTimes.sort((a, b) => a - b)[requestsPerSecond / 2] as number;
}

export default {
  title: 'Back end: 200 product lists a second / a bare server that sends the same bytes',
  unit: 'ms',
  async measure({ origin }) {
    const bytes = Buffer.from(await (await fetch(`${origin}${path}0`, { headers })).arrayBuffer());
    const bare = createServer((_, response) => {
      response.writeHead(200, { 'content-type': 'application/json' }).end(bytes);
    });
    await new Promise<void>((resolve) => bare.listen(0, '127.0.0.1', resolve));
    const bareOrigin = `http://localhost:${(bare.address() as AddressInfo).port}`;
    try {
      return await measureInTurns(
        5,
        () => measureResponseTime(origin),
        () => measureResponseTime(bareOrigin),
      );
    } finally {
      bare.closeAllConnections();
      bare.close();
    }
  },
} satisfies Row;
