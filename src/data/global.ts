import { env } from '@/env';

/** Settings for several requests and screens. */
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
