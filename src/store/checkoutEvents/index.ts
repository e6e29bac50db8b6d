export { flattenProduct, notEmpty } from './flatten';
export * from './orders';
export * from './payments';
export * from './steps';
