/** Where the label of a field stands. A floating one lies in the empty field and rises when somebody comes to write. */
export const FormLabelPosition = { Above: 0, Inline: 1, Floating: 2, Hidden: 3 } as const;
export type FormLabelPosition = (typeof FormLabelPosition)[keyof typeof FormLabelPosition];
