export { StoreChoice } from './parts/StoreChoice';
export { StoreStatusLabel } from './parts/StoreStatusLabel';
export { chooseStore, savePreferredStore } from './preferredStore';
