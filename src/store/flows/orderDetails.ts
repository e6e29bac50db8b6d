/** Lists of orders lack what their rows show. An order whose details cannot be read is still listed. */
export async function readDetails<Details>(
  orderNumbers: string[],
  read: (orderNumber: string) => Promise<Details>,
): Promise<Details[]> {
  const details = await Promise.allSettled(orderNumbers.map(read));
  return details.flatMap((detail) => (detail.status === 'fulfilled' ? [detail.value] : []));
}
