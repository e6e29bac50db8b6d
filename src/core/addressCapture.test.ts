import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { env, setEnvironment } from '@/env';
import { getAddressSuggestions } from './location';

const replies: Record<string, object> = {
  '/Capture/Interactive/Find/v1.1/json3.ws?Key=K&Text=Unter&Countries=DE&Limit=5': {
    Items: [
      { Id: 'a', Type: 'Address' },
      { Id: 'b', Type: 'Street' },
      { Id: 'c', Type: 'Address' },
    ],
  },
  '/Capture/Interactive/Retrieve/v1/json3.ws?Key=K&Id=a': {
    Items: [{ Line1: 'Unter den Linden 1', City: 'Berlin', CountryName: 'Germany', PostalCode: '10117' }],
  },
  '/Capture/Interactive/Retrieve/v1/json3.ws?Key=K&Id=c': {
    Items: [{ Line1: 'Haus Ulme', Line2: 'Unter den Ulmen 2' }],
  },
  '/Capture/Interactive/Find/v1.1/json3.ws?Key=K&Text=Nowhere&Countries=DE&Limit=5': {},
};

const server = createServer(({ url = '' }, response) => {
  response.writeHead(replies[url] ? 200 : 404, { 'Content-Type': 'application/json' });
  response.end(JSON.stringify(replies[url]));
});

beforeAll(async () => {
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  const { port } = server.address() as AddressInfo;
  const endpoint = `http://127.0.0.1:${port}/Capture/Interactive`;
  setEnvironment({ app: { ...env.app, loqate: { apiKey: 'K', endpoint } } });
});
afterAll(() => new Promise((resolve) => server.close(resolve)));

test('fetches the details of each suggested address, and ignores suggestions that are only a street', async () => {
  expect(await getAddressSuggestions('Unter', {}, 'DE', false)).toEqual([
    { addressLabel: 'Unter den Linden 1', city: 'Berlin', country: 'Germany', postalCode: '10117', stateCode: '' },
    { addressLabel: 'Haus Ulme, Unter den Ulmen 2', city: '', country: '', postalCode: '', stateCode: '' },
  ]);
  expect(await getAddressSuggestions('Nowhere', {}, 'DE', false)).toEqual([]);
  await expect(getAddressSuggestions('Elsewhere', {}, 'DE', false)).rejects.toThrow();
});
