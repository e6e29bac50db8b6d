import { env } from '@/env';

/** Settings that several screens and requests share. */
export const GLOBAL = {
  PLP: { defaultQueryParams: { pageSize: 8, fields: 'FULL', enableGrouping: true } },
  PDP: {
    /** Product descriptions show these links as plain text. */
    get linksToBeSuppressed() {
      return [`${env.app.webPages.mainSite}/US/en_US/blog/article/saving-water/`];
    },
  },
  orderHistory: { defaultQueryParams: { pageSize: 7, fields: 'FULL' } },
  /** The product features that the "more details" screen shows. */
  moreDetailsDescriptions: ['Fit & Sizing', 'Materials'],
};
