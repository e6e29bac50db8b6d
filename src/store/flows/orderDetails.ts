/** In milliseconds. What comes later is read on the order's own page. */
const patience = 5000;

/**
 * Lists of orders lack what their rows show. An order whose details cannot be read is still listed, and one that takes
 * its time keeps nobody from the others: once the first details are there, the rest has to come soon.
 */
export async function readDetails<Details>(
  orderNumbers: string[],
  read: (orderNumber: string) => Promise<Details>,
): Promise<Details[]> {
  const found: Details[] = [];
  let timer: ReturnType<typeof setTimeout> | undefined;
  await new Promise<void>((resolve) => {
    const asked = orderNumbers.map(async (orderNumber) => {
      found.push(await read(orderNumber));
      timer ??= setTimeout(resolve, patience);
    });
    void Promise.allSettled(asked).then(() => resolve());
  });
  clearTimeout(timer);
  return [...found];
}
