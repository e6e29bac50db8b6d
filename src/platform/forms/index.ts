export {
  type Chain,
  type Fields,
  fieldsOf,
  isRequired,
  type Schema,
  schema,
  text,
  usualMessages,
  ValidationError,
} from './schema';
