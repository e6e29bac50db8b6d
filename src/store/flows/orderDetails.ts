import { rememberPerson } from '@/core/person';
import { personHasGone } from '@/data/request';

/**
 * Lists of orders lack what their rows show. An order whose details cannot be read is still listed, but none of them is
 * once the member has left: the next person must not see what the last one bought.
 */
export async function readDetails<Details>(
  orderNumbers: string[],
  read: (orderNumber: string) => Promise<Details>,
): Promise<Details[]> {
  const isSamePerson = rememberPerson();
  const details = await Promise.allSettled(orderNumbers.map(read));
  if (!isSamePerson()) throw personHasGone();
  return details.flatMap((detail) => (detail.status === 'fulfilled' ? [detail.value] : []));
}
