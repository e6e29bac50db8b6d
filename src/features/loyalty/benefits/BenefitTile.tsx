import { trKeys, useTr } from '@/i18n';
import { Pressable } from '@/platform/ui';
import { type Benefit, getPictureUrl } from './benefit';
import { ImagePanel } from './ImagePanel';
import { openSingleBenefit } from './openSingleBenefit';

type Props = {
  benefit: Benefit;
  index: number;
  section: Parameters<typeof openSingleBenefit>[1];
  automationId: string;
};

/** One of the member's benefits. The whole tile can be tapped; the link in it is for keyboards and screen readers. */
export function BenefitTile({ benefit, index, section, automationId }: Props) {
  const tr = useTr();
  const { bannerContent } = benefit;
  if (!bannerContent?.copy) return null;
  const open = () => openSingleBenefit(benefit, section);
  return (
    <Pressable accessible={false} tabIndex={-1} testID={automationId} onPress={open}>
      <ImagePanel
        heading={bannerContent.headline ?? ''}
        subHeading={bannerContent.copy}
        imageUrl={getPictureUrl(benefit)}
        hyperLinkText={tr.string(trKeys.Order.DETAILS)}
        goToLink={open}
        index={index}
      />
    </Pressable>
  );
}
