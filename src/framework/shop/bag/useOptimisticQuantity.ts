import { useState } from 'react';

type QuantityRequest = { count: number; before: number; isPending: boolean };

/**
 * Returns the quantity to show, and a function that requests another one. The requested quantity is shown until the
 * caller passes a new `quantity`, or until the change fails.
 */
export function useOptimisticQuantity(quantity = 0) {
  const [lastRequest, setLastRequest] = useState<QuantityRequest>();
  // During a request, a new `quantity` is ignored, because it is the result of an earlier request.
  if (lastRequest && !lastRequest.isPending && lastRequest.before !== quantity) setLastRequest(undefined);

  const requestQuantity = (count: number, change?: Promise<unknown>) => {
    const request = { count, before: quantity, isPending: change !== undefined };
    const settle = (outcome?: QuantityRequest) => setLastRequest((latest) => (latest === request ? outcome : latest));
    setLastRequest(request);
    change?.then(
      () => settle({ ...request, isPending: false }),
      (error: unknown) => {
        console.log(error);
        settle();
      },
    );
  };
  return [lastRequest?.count ?? quantity, requestQuantity] as const;
}
