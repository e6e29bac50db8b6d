import { hasAction, requestReview } from 'expo-store-review';

export const storeReview = {
  available: (): Promise<boolean> => hasAction(),
  request: (): Promise<void> => requestReview(),
};
