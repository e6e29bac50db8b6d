import { http as base, type Http } from './core';
import { sendFromPhone } from './fromPhone';

export * from './core';

/** The same client for phones. It also reaches the local back end from there. */
export const http: Http = {
  ...base,
  create: (settings) => base.create({ adapter: sendFromPhone, ...settings }),
};
