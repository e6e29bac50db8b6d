import type { IncomingMessage } from 'node:http';
import { refusal } from './call.ts';
import { parseRecord, type UnknownRecord } from './fields.ts';

/** The largest request body, in bytes. Photos from new phones have several megabytes. */
const maxBodySize = 12_000_000;

async function readBytes(request: IncomingMessage): Promise<Buffer> {
  const chunks: Buffer[] = [];
  let size = 0;
  for await (const chunk of request as AsyncIterable<Buffer>) {
    size += chunk.length;
    if (size > maxBodySize) throw refusal('RequestTooLargeError', 'The request body is too large', 413);
    chunks.push(chunk);
  }
  return Buffer.concat(chunks);
}

export async function readBody(request: IncomingMessage): Promise<UnknownRecord> {
  if (request.method === 'GET' || request.method === 'HEAD') return {};
  const bytes = await readBytes(request);
  if (bytes.length === 0) return {};
  const type = request.headers['content-type'] ?? '';
  if (type.includes('x-www-form-urlencoded')) return Object.fromEntries(new URLSearchParams(bytes.toString()));
  if (type.includes('multipart/form-data')) {
    // Latin-1 turns each byte into one character, so files stay intact.
    const parts = bytes.toString('latin1').matchAll(/ name="(\w+)".*?\r\n\r\n(.*?)\r\n--/gs);
    return Object.fromEntries([...parts].map(([, name, content]) => [name, content]));
  }
  const body = parseRecord(bytes);
  if (!body) throw refusal('HttpMessageNotReadableError', 'The request body cannot be read');
  return body;
}
