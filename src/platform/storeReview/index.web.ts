import { stage } from '@/platform/stage';

export const storeReview = {
  available: (): Promise<boolean> => stage.answer('storeReview', 'available', [], stage.isOn),
  request: (): Promise<void> => stage.answer('storeReview', 'request', [], undefined),
};
