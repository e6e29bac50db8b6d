import { type HttpError, type HttpInstance, type HttpResponse, type HttpSettings, http } from '@/platform/http';

type Interceptor = {
  /** What it returns is handed on in place of the reply. */
  responseIntercept?: (response: HttpResponse) => HttpResponse | Promise<HttpResponse>;
  /** What it returns or throws is handed on in place of the failure. */
  responseError?: (error: HttpError) => unknown;
};

/** One HTTP client with at most one response interceptor. */
export class KLNetwork {
  readonly instance: HttpInstance;
  private interceptor?: number;

  constructor({ responseIntercept, responseError, ...settings }: HttpSettings & Interceptor = {}) {
    this.instance = http.create(settings);
    this.setInterceptor({ responseIntercept, responseError });
  }

  /** For callers with request interceptors of their own. */
  getInstance = () => this.instance;

  request: HttpInstance['request'] = (...args) => this.instance.request(...args);
  get: HttpInstance['get'] = (...args) => this.instance.get(...args);
  delete: HttpInstance['delete'] = (...args) => this.instance.delete(...args);
  head: HttpInstance['head'] = (...args) => this.instance.head(...args);
  post: HttpInstance['post'] = (...args) => this.instance.post(...args);
  put: HttpInstance['put'] = (...args) => this.instance.put(...args);
  patch: HttpInstance['patch'] = (...args) => this.instance.patch(...args);

  /** Takes the place of the one before; without callbacks there is none afterwards. */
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
