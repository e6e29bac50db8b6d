export type Query = { text: string; sort: string; filters: FilterChoice[] };

export type FilterChoice = [facet: string, value: string];

/** Format: "text:sort:filter:value:filter:value". */
export function parseQuery(value: string): Query {
  const [text = '', sort = '', ...pairs] = value.split(':');
  const filters: FilterChoice[] = [];
  for (let i = 0; i + 1 < pairs.length; i += 2) filters.push([pairs[i] as string, pairs[i + 1] as string]);
  return { text: text.trim(), sort, filters };
}

export const formatQuery = ({ text, sort, filters }: Query): string => [text, sort, ...filters.flat()].join(':');

/** Returns the query with the value selected, or deselected if it was selected before. */
export function toggleFilter(query: Query, [facet, value]: FilterChoice): string {
  const others = query.filters.filter(([code, selectedValue]) => code !== facet || selectedValue !== value);
  const filters: FilterChoice[] = others.length < query.filters.length ? others : [...query.filters, [facet, value]];
  return formatQuery({ ...query, filters });
}
