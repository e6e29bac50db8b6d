export { countries } from './countries';
export { type Day, dates, type Zone } from './dates';
export { numbers } from './numbers';
export { versions } from './versions';
