import { decodeHtml } from '@/platform/html';
import type { MemberBenefits } from '@/records/loyalty';

type CompleteBenefit = MemberBenefits['benefits'][number];

/** A benefit as the back end sends it. Any field can be missing. */
export type Benefit = { [Part in keyof CompleteBenefit]?: Partial<CompleteBenefit[Part]> };

export const getPictureUrl = ({ bannerContent }: Benefit) =>
  bannerContent?.image_aem?.imageBaseUrl || bannerContent?.image?.url || '';

/** Benefits without a picture or an id are neither listed on `BenefitsDetailsScreen` nor counted as new. */
export const canBeShown = (benefit: Benefit) => Boolean(getPictureUrl(benefit) && benefit.benefitDetails?.benefitId);

export const countNewBenefits = (benefits: Benefit[]) => benefits.filter(canBeShown).length;

/** Returns the links and titles of the benefit's buttons. */
function getButtonFields({ bannerContent }: Benefit) {
  const links = bannerContent?.cta_links;
  if (!links?.length) return {};
  return {
    ctaURL: links.map(({ link_url }) => link_url ?? ''),
    ctaTitle: links.map(({ link_text }) => link_text ?? ''),
  };
}

const normalizeName = (name = '') => name.trim().toLowerCase();

/** Finds the benefit that a deep link names. Upper and lower case do not matter. */
export const findBenefit = (benefits: Benefit[], name: string) =>
  benefits.find(
    ({ bannerContent }) =>
      bannerContent?.benefit_name && normalizeName(bannerContent.benefit_name) === normalizeName(name),
  );

/** Converts a benefit to an inbox message, because the message screen also shows benefits. */
export function toInboxMessage(benefit: Benefit) {
  const { benefitDetails, bannerContent } = benefit;
  const imageURL = getPictureUrl(benefit);
  return {
    id: benefitDetails?.benefitId ?? '',
    title: bannerContent?.title ?? '',
    subtitle: bannerContent?.headline ?? '',
    benefit_name: bannerContent?.benefit_name ?? '',
    imageURL,
    promoGroupId: benefitDetails?.promoGroupId,
    category: benefitDetails?.category,
    extras: { imageURL, messageDetails: decodeHtml(bannerContent?.modal_content ?? ''), ...getButtonFields(benefit) },
    created: 0,
    dismissed: false,
    viewed: false,
  };
}

/** Does the same as `toInboxMessage` for benefits in Europe, which have a shorter text. */
export const toShortInboxMessage = (benefit: Benefit) => ({
  id: benefit.benefitDetails?.benefitId,
  title: benefit.bannerContent?.headline,
  subtitle: benefit.bannerContent?.copy,
  extras: { imageURL: getPictureUrl(benefit), ...getButtonFields(benefit) },
});
