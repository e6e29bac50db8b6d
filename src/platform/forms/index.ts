export { type CardCheck, type CardDetails, type CardType, card, determineCardType, isExpired, validate } from './cards';
export { type FieldHandle, type FieldOptions, Form, type FormHandle, type FormProps, type FormValue } from './Form';
export { FieldFrame, type FieldProps, type FieldStyles, FormLabelPosition } from './FormField';
export { type FieldKind, type FieldValue, fieldKinds, refine } from './kinds';
export { digitsOnly, mask } from './mask';
export { type Chain, type Fields, fieldsOf, isRequired, type Schema, schema, text, ValidationError } from './schema';
