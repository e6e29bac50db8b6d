/**
 * Fetches the details of each order, because order lists lack them. Orders whose details cannot be read are left out.
 */
export async function fetchAllDetails<Details>(
  orderNumbers: string[],
  fetchDetails: (orderNumber: string) => Promise<Details>,
) {
  const answers = await Promise.allSettled(orderNumbers.map(fetchDetails));
  return answers.flatMap((answer) => (answer.status === 'fulfilled' ? answer.value : []));
}
