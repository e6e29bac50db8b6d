import { useState } from 'react';

type QuantityRequest = { count: number; before: number; isUnderWay: boolean };

/**
 * Returns the quantity to show, and a function that requests another one. The requested quantity is shown until the
 * caller passes a new `quantity`, or until the change fails.
 */
export function useOptimisticQuantity(quantity = 0) {
  const [asked, setAsked] = useState<QuantityRequest>();
  // During a request, a new `quantity` is ignored, because it is the result of an earlier request.
  if (asked && !asked.isUnderWay && asked.before !== quantity) setAsked(undefined);

  const ask = (count: number, change?: Promise<unknown>) => {
    const request = { count, before: quantity, isUnderWay: change !== undefined };
    const settle = (outcome?: QuantityRequest) => setAsked((latest) => (latest === request ? outcome : latest));
    setAsked(request);
    change?.then(
      () => settle({ ...request, isUnderWay: false }),
      (error: unknown) => {
        console.log(error);
        settle();
      },
    );
  };
  return [asked?.count ?? quantity, ask] as const;
}
