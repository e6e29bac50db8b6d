export * from './analytics';
export { markUserAsOnboarded } from './markUserAsOnboarded';
export * from './quiz';
