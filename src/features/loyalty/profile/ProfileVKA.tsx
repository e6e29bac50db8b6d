import { InboxContainer } from '@/features/discover';
import { ScrollView } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { Ruler } from '@/ui/controls';
import type { StyledScreenProps } from '@/ui/screen';
import { GoldLoopCard } from '../card/GoldLoopCard';
import { BenefitsRow } from './BenefitsRow';
import { ProfileHeader } from './ProfileHeader';
import { ProfileStyles } from './styles';

/** The profile of members in the Americas and India. */
export function ProfileVKAContainer({ componentId, navTransitionType }: StyledScreenProps) {
  const { firstName, lastName, uid, loyaltyCustomer } = useAppSelector(({ user }) => user.data);
  return (
    <ScrollView contentContainerStyle={ProfileStyles.page} contentInsetAdjustmentBehavior="never">
      <ProfileHeader
        componentId={componentId}
        navTransitionType={navTransitionType}
        firstName={firstName}
        lastName={lastName}
        email={uid}
      />
      {loyaltyCustomer && (
        <>
          <GoldLoopCard />
          <BenefitsRow componentId={componentId} />
        </>
      )}
      <Ruler />
      <InboxContainer componentId={componentId} qty={3} />
    </ScrollView>
  );
}
