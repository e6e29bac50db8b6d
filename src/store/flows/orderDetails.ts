/** In milliseconds: until the first details are there, and from then on. What comes later is read on the order's page. */
const patience = { first: 15_000, others: 5000 };

/**
 * Lists of orders lack what their rows show. An order whose details cannot be read is still listed, with those that are
 * known from before, and one that takes its time keeps nobody from the others.
 */
export async function readDetails<Details extends { code: string }>(
  orderNumbers: string[],
  read: (orderNumber: string) => Promise<Details>,
  known: readonly Details[] = [],
): Promise<Details[]> {
  const found = new Map(known.map((details) => [String(details.code), details]));
  let isFirst = true;
  let timer: ReturnType<typeof setTimeout> | undefined;
  await new Promise<void>((resolve) => {
    timer = setTimeout(resolve, patience.first);
    const asked = orderNumbers.map(async (orderNumber) => {
      found.set(orderNumber, await read(orderNumber));
      if (!isFirst) return;
      isFirst = false;
      clearTimeout(timer);
      timer = setTimeout(resolve, patience.others);
    });
    void Promise.allSettled(asked).then(() => resolve());
  });
  clearTimeout(timer);
  return orderNumbers.flatMap((orderNumber) => found.get(orderNumber) ?? []);
}
