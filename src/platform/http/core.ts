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
  /** A request with this `token` rejects when `cancel` is called, with the reason as its message. */
  cancelSource(): CancelSource;
  /** Returns the details of a failed connection on iOS, which puts them into the response text. */
  rawResponseText(error: unknown): string;
};

/** The back ends need these characters unencoded, in names ("include[]") as well as in values. */
const encodeQuery = (text: string) =>
  encodeURIComponent(text)
    .replace(/%(3A|24|2C|5B|5D)/g, decodeURIComponent)
    .replace(/%20/g, '+');

function create(settings?: HttpSettings): HttpInstance {
  const instance = axios.create({ paramsSerializer: { encode: encodeQuery }, ...settings });
  instance.interceptors.response.use(undefined, (error: HttpError) => {
    // Callers recognise a failed connection by this text. Each platform has its own wording.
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
