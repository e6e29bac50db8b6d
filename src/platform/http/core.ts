import axios, {
  AxiosError,
  type AxiosInstance,
  type AxiosRequestConfig,
  type AxiosResponse,
  type CancelToken,
  type CreateAxiosDefaults,
} from 'axios';

export type HttpSettings = CreateAxiosDefaults;
export type HttpRequest<Body = unknown> = AxiosRequestConfig<Body>;
export type HttpResponse<Data = unknown> = AxiosResponse<Data>;
/** `response` is present if the server answered. `code` is "ECONNABORTED" after a timeout. */
export type HttpError<Data = unknown> = AxiosError<Data>;
export type HttpInstance = AxiosInstance;
export type { CancelToken };
export type CancelSource = { token: CancelToken; cancel(reason: string): void };

export type Http = {
  create(settings?: HttpSettings): HttpInstance;
  /** Pass the `token` to a request. When `cancel` is called, the request rejects with the reason as its message. */
  cancelSource(): CancelSource;
  /** Returns the text of the response. After a failed connection, phones put the details there. */
  rawResponseText(error: unknown): string;
};

/**
 * The back ends need the characters : $ , [ ] unencoded, in the names of parameters ("include[]") as well as in their
 * values.
 */
const encodeQuery = (text: string) =>
  encodeURIComponent(text)
    .replace(/%(3A|24|2C|5B|5D)/g, decodeURIComponent)
    .replace(/%20/g, '+');

function create(settings?: HttpSettings): HttpInstance {
  const instance = axios.create({ paramsSerializer: { encode: encodeQuery }, ...settings });
  instance.interceptors.response.use(undefined, (error: HttpError) => {
    // Each platform has its own message for a failed connection. All are replaced with "Network Error", by which
    // callers recognise the failure.
    const wasEnded = error.code === AxiosError.ECONNABORTED || axios.isCancel(error);
    if (error.request && !error.response && !wasEnded) error.message = 'Network Error';
    throw error;
  });
  return instance;
}

export const http: Http = {
  create,
  cancelSource: () => axios.CancelToken.source(),
  rawResponseText: (error) => (error as HttpError | undefined)?.request?.responseText ?? '',
};
