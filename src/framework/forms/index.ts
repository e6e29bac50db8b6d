export { type FieldHandle, type FieldOptions, Form, type FormHandle, type FormProps, type FormValue } from './Form';
export { FieldFrame, type FieldProps, type FieldStyles, FormLabelPosition } from './FormField';
export { emailKind, type FieldKind, type FieldValue, fieldKinds, refine } from './kinds';
