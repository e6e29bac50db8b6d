export type Query = { text: string; sort: string; picked: Pick[] };

export type Pick = [facet: string, value: string];

/** Format: the text, the sort, then pairs of filter and value, separated by colons. */
export function parseQuery(value: string): Query {
  const [text = '', sort = '', ...pairs] = value.split(':');
  const picked: Pick[] = [];
  for (let i = 0; i + 1 < pairs.length; i += 2) picked.push([pairs[i] as string, pairs[i + 1] as string]);
  return { text: text.trim(), sort, picked };
}

export const writeQuery = ({ text, sort, picked }: Query): string => [text, sort, ...picked.flat()].join(':');

/** Returns the query with the value selected, or deselected if it was selected before. */
export function toggle(query: Query, [facet, value]: Pick): string {
  const others = query.picked.filter(([code, one]) => code !== facet || one !== value);
  const picked: Pick[] = others.length < query.picked.length ? others : [...query.picked, [facet, value]];
  return writeQuery({ ...query, picked });
}
