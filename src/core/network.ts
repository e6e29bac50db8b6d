import { type HttpError, type HttpInstance, type HttpResponse, type HttpSettings, http } from '@/platform/http';

type Interceptor = {
  /** Called if the request succeeds. The returned value becomes the reply that the caller gets. */
  responseIntercept?: (response: HttpResponse) => HttpResponse | Promise<HttpResponse>;
  /** Called if the request fails. The returned value becomes the reply, and a thrown error replaces the failure. */
  responseError?: (error: HttpError) => unknown;
};

/** An HTTP client with one replaceable response interceptor. */
export class KLNetwork {
  readonly instance: HttpInstance;
  private interceptor?: number;

  constructor({ responseIntercept, responseError, ...settings }: HttpSettings & Interceptor = {}) {
    this.instance = http.create(settings);
    this.setInterceptor({ responseIntercept, responseError });
  }

  /** Returns the HTTP client itself, for code that adds request interceptors. */
  getInstance = () => this.instance;

  request: HttpInstance['request'] = (...args) => this.instance.request(...args);
  get: HttpInstance['get'] = (...args) => this.instance.get(...args);
  delete: HttpInstance['delete'] = (...args) => this.instance.delete(...args);
  head: HttpInstance['head'] = (...args) => this.instance.head(...args);
  post: HttpInstance['post'] = (...args) => this.instance.post(...args);
  put: HttpInstance['put'] = (...args) => this.instance.put(...args);
  patch: HttpInstance['patch'] = (...args) => this.instance.patch(...args);

  /** Replaces the current interceptor. If both callbacks are missing, only removes it. */
  setInterceptor({ responseIntercept, responseError }: Interceptor) {
    this.removeInterceptor();
    if (responseIntercept || responseError)
      this.interceptor = this.instance.interceptors.response.use(responseIntercept, responseError);
  }

  removeInterceptor() {
    if (this.interceptor !== undefined) this.instance.interceptors.response.eject(this.interceptor);
    this.interceptor = undefined;
  }
}
