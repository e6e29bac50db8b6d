export * from './orders';
export * from './payments';
export * from './placedOrder';
export * from './steps';
