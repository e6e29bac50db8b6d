import { combineFactories, operation, userHeaders } from './operation';

/** @public For code that names the type of a report. The app reads the types from its Redux state instead. */
export const ABANDONMENT_TYPES = { PDP: 'ABANDONED_PDP', SEARCH: 'ABANDONED_SEARCH' } as const;

/**
 * Reports the products, searches, bags and checkouts that a shopper has abandoned, so that the back end can send
 * reminders.
 */
export const saveAbandonmentApiFactory = operation<[report: object], unknown>({
  method: 'post',
  expects: 'anything',
  url: (client) => client.getAbandonmentUrl(),
  headers: userHeaders,
  body: (_client, report) => report,
  allowedStatuses: [200],
});

export const AbandonmentDataSourceFactory = combineFactories({ saveAbandonment: saveAbandonmentApiFactory });
