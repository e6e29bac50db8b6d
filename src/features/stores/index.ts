export { StoreChoice } from './parts/StoreChoice';
export { StoreMap } from './parts/StoreMap';
export { StoreStatusLabel } from './parts/StoreStatusLabel';
export { chooseStore, moveBag, savePreferredStore } from './preferredStore';
