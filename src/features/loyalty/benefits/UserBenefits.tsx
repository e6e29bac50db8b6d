import { navPush } from '@/core/navigation';
import { trKeys, useTr } from '@/i18n';
import { useAppSelector } from '@/store';
import { automation, format } from '@/ui/automation';
import { trackGoldLoopBenefitsTileClick } from '../analytics';
import { ProfileCard } from '../profile/ProfileCard';
import { BenefitTile } from './BenefitTile';

const texts = trKeys.BENEFITS;

/** Shows the first three benefits of a member in Europe, with a link to all of them. */
export function UserBenefits({ componentId }: { componentId: string }) {
  const tr = useTr();
  const benefits = useAppSelector(({ user }) => user.benefits);

  function openAll() {
    trackGoldLoopBenefitsTileClick('See All Benefits', 'Account');
    navPush(componentId, { name: 'GoldLoopBenefitsScreen', passProps: { benefitsData: benefits } }).catch(() => {});
  }

  return (
    <ProfileCard title={tr.string(texts.PERSONALISED_BENEFITS)} link={tr.string(texts.SEE_ALL)} linkOnPress={openAll}>
      {benefits?.benefits?.slice(0, 3).map((benefit, index) => (
        <BenefitTile
          key={benefit.benefitDetails?.benefitId ?? index}
          benefit={benefit}
          index={index}
          section="Account"
          automationId={format(automation.id.GoldLoopBenefitsScreen.StaticBenefits, { index })}
        />
      ))}
    </ProfileCard>
  );
}
