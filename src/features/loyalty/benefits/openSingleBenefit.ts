import { navShowModal } from '@/core/navigation';
import { tr, trKeys } from '@/i18n';
import { trackGoldLoopBenefitsTileClick } from '../analytics';
import { type Benefit, toShortInboxMessage } from './benefit';

/** Opens a European benefit on the message screen. */
export function openSingleBenefit(benefit: Benefit, section: 'Account' | 'my benefits tile'): void {
  trackGoldLoopBenefitsTileClick(benefit.bannerContent?.title ?? '', section);
  const passProps = { headerTitle: tr.string(trKeys.Common.DETAILS), message: toShortInboxMessage(benefit), benefit };
  navShowModal({ name: 'InboxItemScreen', passProps }).catch(() => {});
}
