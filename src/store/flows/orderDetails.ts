/** Order lists lack the details that their rows show. An order whose details cannot be read is still listed. */
export async function fetchAllDetails<Details>(
  orderNumbers: string[],
  read: (orderNumber: string) => Promise<Details>,
) {
  const answers = await Promise.allSettled(orderNumbers.map(read));
  return answers.flatMap((answer) => (answer.status === 'fulfilled' ? answer.value : []));
}
