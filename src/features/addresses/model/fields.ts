import { type TextKey, type Texts, trKeys } from '@/i18n';
import { type Chain, isRequired } from '@/platform/forms';
import { defineSchema, regexSchemaPresets, type textContentPresets } from '@/ui/forms';

/**
 * One input of an address, or of a person: billing, pickup contact, pickup person and the buyer of a gift are lists of
 * the same fields. Leave out the fields that are not on show, and their rules are gone as well.
 */
export type Field<Name extends string = string> = {
  name: Name;
  /** Two are joined by a slash. What is required gets its star by itself. */
  label: TextKey | readonly [TextKey, TextKey];
  /** Which keyboard comes up, and how the phone fills it in. */
  preset: keyof typeof textContentPresets;
  /** What it is entered with, if it is no plain text. */
  input?: 'suggestions' | 'state' | 'pinCode';
  /** Shares its line with the half beside it. */
  isHalf?: boolean;
  /** Judges the text without the white space around it. */
  rule?: (presets: ReturnType<typeof regexSchemaPresets>, tr: Texts) => Chain;
  /** Says that nobody has to fill it in, where forms say so. */
  isMarkedOptional?: boolean;
  /** Stands before the text and is no part of it. */
  prefix?: TextKey;
  /** What is kept of a text that was typed or filled in; all of it, if this is left out. */
  keep?: (text: string) => string;
  automationId?: string;
};

/** "Town/City" is "Ville" in French: many languages have one word for both. */
const nameOf = ({ label }: Field, tr: Texts) => [...new Set([label].flat().map((key) => tr.string(key)))].join('/');

function ruleOf(field: Field, tr: Texts) {
  return field.rule?.(regexSchemaPresets(tr), tr).trim().label(nameOf(field, tr));
}

export function labelOf(field: Field, tr: Texts) {
  const name = nameOf(field, tr);
  if (field.isMarkedOptional) return `${name} ${tr.string(trKeys.Form.OPTIONAL)}`;
  const rule = ruleOf(field, tr);
  return rule && isRequired(rule) && !name.endsWith('*') ? `${name}*` : name;
}

export const schemaOf = (fields: readonly Field[], tr: Texts) =>
  defineSchema(
    Object.fromEntries(
      fields.flatMap((field): [string, Chain][] => {
        const rule = ruleOf(field, tr);
        return rule ? [[field.name, rule]] : [];
      }),
    ),
  );

/** The fields of each line. */
export function linesOf<T extends Pick<Field, 'isHalf'>>(fields: readonly T[]) {
  const lines: T[][] = [];
  for (const field of fields) {
    const last = lines.at(-1);
    if (field.isHalf && last?.length === 1 && last[0]?.isHalf) last.push(field);
    else lines.push([field]);
  }
  return lines;
}
