import { useState } from 'react';

export type FilterValue = { title: string; value: string };
export type FilterItem = { id: string; title: string; values?: FilterValue[] };
/** The chosen values of each filter, in the order in which they were chosen. */
export type Selection = Record<string, string[]>;

/** Only one value can be selected in these filters. */
const defaultSingleFilterIds = ['cgid'];

export function selectValue(selection: Selection, id: string, value: string, singleFilterIds = defaultSingleFilterIds) {
  const chosen = selection[id];
  if (!chosen || singleFilterIds.includes(id)) return { ...selection, [id]: [value] };
  const isChosen = chosen.includes(value);
  return { ...selection, [id]: isChosen ? chosen.filter((each) => each !== value) : [...chosen, value] };
}

export const getSelectedTitles = ({ id, values = [] }: FilterItem, selection: Selection) =>
  values.filter(({ value }) => selection[id]?.includes(value)).map(({ title }) => title);

const emptySelection: Selection = {};

/** Keeps a selection in state until the caller passes a different one. */
export function useSelection(given: Selection = emptySelection) {
  const [adopted, setAdopted] = useState(given);
  const [selection, setSelection] = useState(given);
  if (adopted !== given) {
    setAdopted(given);
    setSelection(given);
  }
  return [adopted === given ? selection : given, setSelection] as const;
}
