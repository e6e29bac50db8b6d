export { type Chain, type Fields, fieldsOf, isRequired, type Schema, schema, text, ValidationError } from './schema';
