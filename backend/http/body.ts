import type { IncomingMessage } from 'node:http';
import { refusal } from './call.ts';

const largest = 2_000_000;

async function readText(request: IncomingMessage): Promise<string> {
  const chunks: Buffer[] = [];
  let size = 0;
  for await (const chunk of request as AsyncIterable<Buffer>) {
    size += chunk.length;
    if (size > largest) throw refusal('RequestTooLargeError', 'The request body is too large', 413);
    chunks.push(chunk);
  }
  return Buffer.concat(chunks).toString();
}

export async function readBody(request: IncomingMessage): Promise<Record<string, unknown>> {
  if (request.method === 'GET' || request.method === 'HEAD') return {};
  const text = await readText(request);
  if (!text) return {};
  if (request.headers['content-type']?.includes('x-www-form-urlencoded')) {
    return Object.fromEntries(new URLSearchParams(text));
  }
  try {
    const body: unknown = JSON.parse(text);
    if (typeof body === 'object' && body) return body as Record<string, unknown>;
  } catch {
    // Refused below, like a body that is a bare number or text.
  }
  throw refusal('HttpMessageNotReadableError', 'The request body cannot be read');
}
