import { getGlobalProperties } from '@/core/analytics';
import { tell } from '@/core/analytics/send';

export const trackGoldLoopBenefitsInteraction = (): void =>
  tell('Navigation Click', { link_id: 'Your Gold Loop Benefits', ...getGlobalProperties() });
