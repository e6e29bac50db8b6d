import { useState } from 'react';

type Asked = { count: number; before: number; isUnderWay: boolean };

/**
 * The quantity to show: what was asked for last, until its owner has dealt with it and hands over another one. If he
 * cannot change it, it is again what it was.
 */
export function useAskedQuantity(quantity = 0) {
  const [asked, setAsked] = useState<Asked>();
  // What comes in while the latest is under way answers earlier presses.
  if (asked && !asked.isUnderWay && asked.before !== quantity) setAsked(undefined);

  const ask = (count: number, change?: Promise<unknown>) => {
    const request = { count, before: quantity, isUnderWay: change !== undefined };
    const settle = (outcome?: Asked) => setAsked((latest) => (latest === request ? outcome : latest));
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
