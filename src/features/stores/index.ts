export { StoreChoice } from './parts/StoreChoice';
export { StoreMap } from './parts/StoreMap';
export { StoreStatusLabel } from './parts/StoreStatusLabel';
export { choosePreferredStore, savePreferredStore } from './preferredStore';
