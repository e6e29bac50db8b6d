import { isText, type Plural, type Table } from './keys';

export function textsByKey(table: Table, path = '', texts = new Map<string, string | Plural>()) {
  for (const [name, entry] of Object.entries(table)) {
    if (isText(entry)) texts.set(path + name, entry);
    else textsByKey(entry, `${path}${name}.`, texts);
  }
  return texts;
}
