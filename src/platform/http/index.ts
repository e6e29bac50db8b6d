import { http as base, type Http } from './core';
import { sendFromPhone } from './fromPhone';

export * from './core';

/** The same client for phones, from where it must also reach the local back end. */
export const http: Http = {
  ...base,
  create: (settings) => base.create({ adapter: sendFromPhone, ...settings }),
};
