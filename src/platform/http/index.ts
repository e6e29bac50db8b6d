import { http as base, type Http } from './core';
import { sendFromPhone } from './fromPhone';

export * from './core';

/** The same client, which finds the local back end from a phone, too. */
export const http: Http = {
  ...base,
  create: (settings) => base.create({ adapter: sendFromPhone, ...settings }),
};
