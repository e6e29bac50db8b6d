import { combineFactories, operation, path, userHeaders } from './operation';

type ReturnOrderReply = {
  ReturnOrder?: { messages?: { message?: { severity?: string; description?: string } } };
};

const createOrUpdateReturnOrderApiFactory = operation<[orderReference: string, returnOrder: object], ReturnOrderReply>({
  method: 'post',
  url: ({ apiConfig }, orderReference) => apiConfig.contactlessReturnBaseUrl + path`/createOrUpdate/${orderReference}`,
  headers: userHeaders,
  body: (_client, _orderReference, returnOrder) => returnOrder,
  allowedStatuses: [200],
  hasErrors: (reply) => {
    const { severity, description } = reply.ReturnOrder?.messages?.message ?? {};
    return severity && description ? [description] : [];
  },
});

export const contactlessReturnDataSourceFactory = combineFactories({
  createOrUpdateReturnOrder: createOrUpdateReturnOrderApiFactory,
});
