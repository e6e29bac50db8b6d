import type { HttpResponse } from '@/platform/http';
import { KLNetwork } from './network';

/** Returns a reply without sending a request. */
const adapter = async (config: HttpResponse['config']): Promise<HttpResponse> => ({
  data: 'reply',
  status: 200,
  statusText: '',
  headers: {},
  config,
});
const createReplyInterceptor = (text: string) => ({
  responseIntercept: (response: HttpResponse) => ({ ...response, data: response.data + text }),
});

test('a new response interceptor replaces the old one, but keeps interceptors that other code has added', async () => {
  const network = new KLNetwork({ adapter, ...createReplyInterceptor(' 1') });
  const requestInterceptor = jest.fn((request) => request);
  network.getInstance().interceptors.request.use(requestInterceptor);
  const reply = async () => (await network.get('http://localhost')).data;
  expect(await reply()).toBe('reply 1');
  network.setInterceptor(createReplyInterceptor(' 2'));
  expect(await reply()).toBe('reply 2');
  network.setInterceptor({});
  expect(await reply()).toBe('reply');
  network.removeInterceptor();
  expect(await reply()).toBe('reply');
  expect(requestInterceptor).toHaveBeenCalledTimes(4);
});
