import { env } from '@/env';

/** What several screens and requests have in common. */
export const GLOBAL = {
  PLP: { defaultQueryParams: { pageSize: 8, fields: 'FULL', enableGrouping: true } },
  PDP: {
    /** Shown as plain text in the descriptions of products. */
    get linksToBeSuppressed() {
      return [`${env.app.webPages.mainSite}/US/en_US/blog/article/saving-water/`];
    },
  },
  orderHistory: { defaultQueryParams: { pageSize: 7, fields: 'FULL' } },
  /** The features that a product page goes into. */
  moreDetailsDescriptions: ['Fit & Sizing', 'Materials'],
};
