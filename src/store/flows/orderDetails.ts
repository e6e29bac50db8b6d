/** In milliseconds: until the first details are there, and from then on. What comes later is read on the order's page. */
const patience = { first: 15_000, others: 5000 };

/**
 * Lists of orders lack what their rows show. An order whose details cannot be read is still listed, and one that takes
 * its time keeps nobody from the others.
 */
export async function readDetails<Details>(
  orderNumbers: string[],
  read: (orderNumber: string) => Promise<Details>,
): Promise<Details[]> {
  const found: Details[] = [];
  let timer: ReturnType<typeof setTimeout> | undefined;
  await new Promise<void>((resolve) => {
    timer = setTimeout(resolve, patience.first);
    const asked = orderNumbers.map(async (orderNumber) => {
      if (found.push(await read(orderNumber)) > 1) return;
      clearTimeout(timer);
      timer = setTimeout(resolve, patience.others);
    });
    void Promise.allSettled(asked).then(() => resolve());
  });
  clearTimeout(timer);
  return [...found];
}
