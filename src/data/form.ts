import type { Headers, VellsClient } from '@/core/client';

export const formHeaders = async (client: VellsClient): Promise<Headers> => ({
  ...(await client.userRequestHeaders()),
  'Content-Type': 'application/x-www-form-urlencoded',
});

export const encodeForm = (fields: Record<string, string>) =>
  Object.entries(fields)
    .map(([name, value]) => `${name}=${encodeURIComponent(value)}`)
    .join('&');
