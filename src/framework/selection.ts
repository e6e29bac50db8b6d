import { useState } from 'react';

export type FilterValue = { title: string; value: string };
export type FilterItem = { id: string; title: string; values?: FilterValue[] };
/** The chosen values of each filter, in the order in which they were chosen. */
export type Selection = Record<string, string[]>;

/** Only one value can be selected in these filters. */
const defaultSingleFilterIds = ['cgid'];

export function selectValue(selection: Selection, id: string, value: string, singleFilterIds = defaultSingleFilterIds) {
  const values = selection[id];
  if (!values || singleFilterIds.includes(id)) return { ...selection, [id]: [value] };
  const isSelected = values.includes(value);
  return { ...selection, [id]: isSelected ? values.filter((each) => each !== value) : [...values, value] };
}

export const getSelectedTitles = ({ id, values = [] }: FilterItem, selection: Selection) =>
  values.filter(({ value }) => selection[id]?.includes(value)).map(({ title }) => title);

const emptySelection: Selection = {};

/** Keeps a selection in state until the caller passes a different one. */
export function useSelection(passedSelection: Selection = emptySelection) {
  const [lastPassedSelection, setLastPassedSelection] = useState(passedSelection);
  const [selection, setSelection] = useState(passedSelection);
  if (lastPassedSelection !== passedSelection) {
    setLastPassedSelection(passedSelection);
    setSelection(passedSelection);
  }
  return [lastPassedSelection === passedSelection ? selection : passedSelection, setSelection] as const;
}
