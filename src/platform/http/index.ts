import { http as base, type Http } from './core';
import { sendFromPhone } from './sendFromPhone';

export * from './core';

/** The HTTP client for phones. It can also reach the local back end on the developer's computer. */
export const http: Http = {
  ...base,
  create: (settings) => base.create({ adapter: sendFromPhone, ...settings }),
};
