import { getGlobalProperties, trackWithEvent } from '@/core/analytics';

export const trackGoldLoopBenefitsInteraction = (): void => {
  trackWithEvent('Navigation Click', { link_id: 'Your Gold Loop Benefits', ...getGlobalProperties() }).catch((error) =>
    console.warn('Analytics failed to track: ', error),
  );
};

export const trackOrderHistoryNavigation = (link_id: string): void => {
  trackWithEvent('Navigation Click', { link_id }).catch(() => {});
};
