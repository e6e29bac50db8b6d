export * from './analytics';
export * from './quiz';
