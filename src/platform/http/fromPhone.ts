import axios, { type AxiosAdapter, AxiosHeaders } from 'axios';
import { computer } from '@/platform/device/phoneUrls';

const site = /^http:\/\/((?:[\w-]+\.)*localhost)(:\d+)?(?=[/?#]|$)/i;

/** Phones find no "reviews.localhost", so the computer itself is asked and told which of its sites is meant. */
export const sendFromPhone: AxiosAdapter = async (request) => {
  const send = axios.getAdapter(['xhr', 'http']);
  const url = axios.getUri(request);
  const [start, name, port = ''] = site.exec(url) ?? [];
  if (!start) return send(request);
  const headers = new AxiosHeaders(request.headers).set('X-Forwarded-Host', name + port);
  const direct = {
    ...request,
    headers,
    url: `http://${computer}${port}${url.slice(start.length)}`,
    baseURL: undefined,
    params: undefined,
  };
  try {
    return { ...(await send(direct)), config: request };
  } catch (error) {
    // Services are told apart by the address that was asked for.
    throw Object.assign(error as object, { config: request });
  }
};
