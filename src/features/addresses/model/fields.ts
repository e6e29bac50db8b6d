import { type TextKey, type Texts, trKeys } from '@/i18n';
import { type FieldRules, isRequired } from '@/platform/forms';
import { defineSchema, regexSchemaPresets, type textContentPresets } from '@/ui/forms';

/**
 * One input of an address form. The forms for billing, pickup contact, pickup person and gift buyer are lists of the
 * same fields. To hide a field, leave it out of the list, so that its rule is not applied either.
 */
export type Field<Name extends string = string> = {
  name: Name;
  /** Two labels are joined by a slash. Required fields get their star automatically. */
  label: TextKey | readonly [TextKey, TextKey];
  /** Decides which keyboard opens, and what the phone offers to fill in. */
  preset: keyof typeof textContentPresets;
  /** The kind of input, if it is not a plain text field. */
  input?: 'suggestions' | 'state' | 'pinCode';
  /** Shares its line with the half-width field beside it. */
  isHalf?: boolean;
  /** The rule for the text of this field. It ignores white space around the text. */
  rule?: (presets: ReturnType<typeof regexSchemaPresets>, tr: Texts) => FieldRules;
  /** Adds the word "optional" to the label. */
  isMarkedOptional?: boolean;
  /** Shown before the text that the shopper types, but not a part of it. */
  prefix?: TextKey;
  /** Normalises a text that was typed or filled in. */
  normalise?: (text: string) => string;
  automationId?: string;
};

/**
 * Returns the name of the field. If both labels have the same translation, it appears only once: "Town/City" is "Ville"
 * in French.
 */
const getPlainLabel = ({ label }: Field, tr: Texts) =>
  [...new Set([label].flat().map((key) => tr.string(key)))].join('/');

function getFieldRule(field: Field, tr: Texts) {
  return field.rule?.(regexSchemaPresets(tr), tr).trim().label(getPlainLabel(field, tr));
}

export function getFieldLabel(field: Field, tr: Texts) {
  const name = getPlainLabel(field, tr);
  if (field.isMarkedOptional) return `${name} ${tr.string(trKeys.Form.OPTIONAL)}`;
  const rule = getFieldRule(field, tr);
  return rule && isRequired(rule) && !name.endsWith('*') ? `${name}*` : name;
}

export const createFieldSchema = (fields: readonly Field[], tr: Texts) =>
  defineSchema(
    Object.fromEntries(
      fields.flatMap((field): [string, FieldRules][] => {
        const rule = getFieldRule(field, tr);
        return rule ? [[field.name, rule]] : [];
      }),
    ),
  );

/** Groups the fields into lines. Two half-width fields that follow each other share a line. */
export function groupIntoLines<T extends Pick<Field, 'isHalf'>>(fields: readonly T[]) {
  const lines: T[][] = [];
  for (const field of fields) {
    const last = lines.at(-1);
    if (field.isHalf && last?.length === 1 && last[0]?.isHalf) last.push(field);
    else lines.push([field]);
  }
  return lines;
}
