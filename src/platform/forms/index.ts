export {
  defaultMessages,
  type FieldRules,
  type Fields,
  fieldsOf,
  isRequired,
  type Schema,
  schema,
  text,
  ValidationError,
} from './schema';
