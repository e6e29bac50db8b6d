import { isText, type Plural, type Table } from './keys';

export function collectTexts(table: Table, path = '', texts = new Map<string, string | Plural>()) {
  for (const [name, entry] of Object.entries(table)) {
    if (isText(entry)) texts.set(path + name, entry);
    else collectTexts(entry, `${path}${name}.`, texts);
  }
  return texts;
}
