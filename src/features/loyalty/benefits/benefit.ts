import { decodeHtml } from '@/platform/html';
import type { MemberBenefits } from '@/records/loyalty';

type Whole = MemberBenefits['benefits'][number];

/** What the back end sends, in which anything may be missing. */
export type Benefit = { [Part in keyof Whole]?: Partial<Whole[Part]> };

export const pictureOf = ({ bannerContent }: Benefit) =>
  bannerContent?.image_aem?.imageBaseUrl || bannerContent?.image?.url || '';

/** Only what has a picture and can be told apart is shown. */
export const canBeShown = (benefit: Benefit) => Boolean(pictureOf(benefit) && benefit.benefitDetails?.benefitId);

export const countNewBenefits = (benefits: Benefit[]) => benefits.filter(canBeShown).length;

/** Where its buttons lead, and what stands on them. */
function buttonsOf({ bannerContent }: Benefit) {
  const links = bannerContent?.cta_links;
  if (!links?.length) return {};
  return {
    ctaURL: links.map(({ link_url }) => link_url ?? ''),
    ctaTitle: links.map(({ link_text }) => link_text ?? ''),
  };
}

const spoken = (name = '') => name.trim().toLowerCase();

/** The benefit that a link names, whatever its capitals. */
export const findBenefit = (benefits: Benefit[], name: string) =>
  benefits.find(
    ({ bannerContent }) => bannerContent?.benefit_name && spoken(bannerContent.benefit_name) === spoken(name),
  );

/** As a message of the inbox, on whose page benefits are read. */
export function messageOf(benefit: Benefit) {
  const { benefitDetails, bannerContent } = benefit;
  const imageURL = pictureOf(benefit);
  return {
    id: benefitDetails?.benefitId ?? '',
    title: bannerContent?.title ?? '',
    subtitle: bannerContent?.headline ?? '',
    benefit_name: bannerContent?.benefit_name ?? '',
    imageURL,
    promoGroupId: benefitDetails?.promoGroupId,
    category: benefitDetails?.category,
    extras: { imageURL, messageDetails: decodeHtml(bannerContent?.modal_content ?? ''), ...buttonsOf(benefit) },
    created: 0,
    dismissed: false,
    viewed: false,
  };
}

/** Europe's have a shorter text. */
export const shortMessageOf = (benefit: Benefit) => ({
  id: benefit.benefitDetails?.benefitId,
  title: benefit.bannerContent?.headline,
  subtitle: benefit.bannerContent?.copy,
  extras: { imageURL: pictureOf(benefit), ...buttonsOf(benefit) },
});
