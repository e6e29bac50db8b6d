export {
  defaultMessages,
  type FieldRules,
  type Fields,
  fieldsOf,
  isRequired,
  type Schema,
  schema,
  textRules,
  ValidationError,
} from './schema';
