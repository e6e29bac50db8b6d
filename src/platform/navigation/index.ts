export { NavigationHost } from './NavigationHost';
export { navigation } from './navigation';
export type * from './types';
