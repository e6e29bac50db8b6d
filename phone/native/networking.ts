import { emit } from './events.ts';
import type { Module } from './modules.ts';
import { ignoreCall, isAndroid, sendSignal } from './signals.ts';

type Body = { string?: string; formData?: unknown; base64?: string } | undefined;
type IosRequest = { method: string; url: string; headers?: Record<string, string>; data?: Body; responseType: string };

const textOf = (body: Body) => body?.string ?? (body?.formData ? JSON.stringify(body.formData) : undefined);

let lastRequestId = 1_000_000;

function sendFromIos({ method, url, headers, data, responseType }: IosRequest, callback: (id: number) => void) {
  lastRequestId += 1;
  const question = { id: lastRequestId, method, url, headers: Object.entries(headers ?? {}), text: textOf(data) };
  sendSignal({ kind: 'request', question: { ...question, isBinary: responseType === 'base64' } });
  callback(lastRequestId);
}

function sendFromAndroid(
  method: string,
  url: string,
  id: number,
  headers: [string, string][],
  body: Body,
  responseType: string,
) {
  sendSignal({
    kind: 'request',
    question: { id, method, url, headers, text: textOf(body), isBinary: responseType === 'base64' },
  });
}

export const networking: Module = {
  sendRequest: isAndroid ? sendFromAndroid : sendFromIos,
  abortRequest: ignoreCall,
  clearCookies: (callback: (hadSome: boolean) => void) => callback(true),
  addListener: ignoreCall,
  removeListeners: ignoreCall,
};

type Reply = { status: number; headers: Record<string, string>; url: string; text: string };

export function receive(id: number, reply: Reply | { error: string }) {
  if ('error' in reply) return emit('didCompleteNetworkResponse', [id, reply.error, false]);
  emit('didReceiveNetworkResponse', [id, reply.status, reply.headers, reply.url]);
  if (reply.text) emit('didReceiveNetworkData', [id, reply.text]);
  emit('didCompleteNetworkResponse', [id, null, false]);
}
