/**
 * The position of a field's label. A floating label is inside the empty field, and moves up when the field is focused.
 */
export const FormLabelPosition = { Above: 0, Inline: 1, Floating: 2, Hidden: 3 } as const;
export type FormLabelPosition = (typeof FormLabelPosition)[keyof typeof FormLabelPosition];
