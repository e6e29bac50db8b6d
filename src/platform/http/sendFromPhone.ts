import axios, { type AxiosAdapter, AxiosHeaders } from 'axios';
import { backendHost } from '@/platform/device/phoneUrls';

const localhostUrlPattern = /^http:\/\/((?:[\w-]+\.)*localhost)(:\d+)?(?=[/?#]|$)/i;

/**
 * Phones cannot resolve names such as "reviews.localhost". So the request goes to the address of the developer's
 * computer, and a header contains the original host.
 */
export const sendFromPhone: AxiosAdapter = async (request) => {
  const send = axios.getAdapter(['xhr', 'http']);
  const url = axios.getUri(request);
  const [start, name, port = ''] = localhostUrlPattern.exec(url) ?? [];
  if (!start) return send(request);
  const headers = new AxiosHeaders(request.headers).set('X-Forwarded-Host', name + port);
  const direct = {
    ...request,
    headers,
    url: `http://${backendHost}${port}${url.slice(start.length)}`,
    baseURL: undefined,
    params: undefined,
  };
  try {
    return { ...(await send(direct)), config: request };
  } catch (error) {
    // Callers recognise the service by the address in the error, so the error must contain the original request.
    throw Object.assign(error as object, { config: request });
  }
};
