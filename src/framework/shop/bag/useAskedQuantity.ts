import { useState } from 'react';

/**
 * The quantity to show: what was asked for last, until the owner hands over another one. If he cannot change it, it is
 * again what it was.
 */
export function useAskedQuantity(quantity = 0) {
  const [known, setKnown] = useState(quantity);
  const [asked, setAsked] = useState<{ count: number }>();
  if (known !== quantity) {
    setKnown(quantity);
    setAsked(undefined);
  }

  const ask = (count: number, change?: Promise<unknown>) => {
    const request = { count };
    setAsked(request);
    change?.catch((error: unknown) => {
      console.log(error);
      setAsked((latest) => (latest === request ? undefined : latest));
    });
  };
  return [asked?.count ?? quantity, ask] as const;
}
