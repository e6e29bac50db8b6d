import { useEffect, useRef } from 'react';
import { isGoldLoopGlobal } from '@/core/featureFlags';
import { ignore } from '@/core/ignore';
import { InboxContainer } from '@/features/discover';
import { RefreshControl, ScrollView, StyleSheet, View } from '@/platform/ui';
import { useAppDispatch, useAppSelector, vkeFlows } from '@/store';
import { showErrorPopup } from '@/ui/popups';
import { type StyledScreenProps, useScreenEvents } from '@/ui/screen';
import { UserBenefits } from '../benefits/UserBenefits';
import { CoinBalanceCard } from '../coins/CoinBalanceCard';
import { ProfileHeader } from './ProfileHeader';
import { RecentOrderCard } from './RecentOrderCard';
import { ProfileStyles } from './styles';

const { loyalty, memberDetails, orderHistory } = vkeFlows;

/** The profile of members in Europe. */
export function ProfileVKEContainer({ componentId, navTransitionType }: StyledScreenProps) {
  const dispatch = useAppDispatch();
  const { firstName, lastName, loyaltyID, uid } = useAppSelector(({ user }) => user.data);
  const isGlobal = useAppSelector(isGoldLoopGlobal);

  useEffect(() => {
    if (uid) orderHistory.fetchOrderHistory(dispatch, uid).catch(ignore);
  }, [dispatch, uid]);
  useEffect(() => {
    if (loyaltyID) loyalty.fetchAvailableCoupons(dispatch).catch(ignore);
  }, [dispatch, loyaltyID]);

  async function renderRefresh(tell: (error: unknown) => unknown = showErrorPopup) {
    memberDetails.fetchMemberDetails(dispatch, { idType: 'hybrisId' }).catch(ignore);
    if (uid) await orderHistory.fetchOrderHistory(dispatch, uid).catch(tell);
  }

  // If the bag disappears, it has probably become an order. The latest order and the coins on this screen are then out
  // of date.
  const bag = useAppSelector(({ cart }) => cart.data.guid);
  const isOutdated = useRef(false);
  useEffect(() => {
    if (!bag) return;
    return () => {
      isOutdated.current = true;
    };
  }, [bag]);
  // Loads the new data only when this screen appears again, because the order history may not contain a new order at
  // once.
  useScreenEvents(componentId, {
    didAppear() {
      if (isOutdated.current) void renderRefresh(ignore);
      isOutdated.current = false;
    },
  });

  return (
    <ScrollView
      contentContainerStyle={ProfileStyles.page}
      contentInsetAdjustmentBehavior="never"
      refreshControl={<RefreshControl refreshing={false} onRefresh={() => renderRefresh().catch(ignore)} />}
    >
      <ProfileHeader
        componentId={componentId}
        navTransitionType={navTransitionType}
        firstName={firstName}
        lastName={lastName}
        email={loyaltyID}
        loyaltyID={loyaltyID}
      />
      {isGlobal ? (
        <View style={styles.cards}>
          <RecentOrderCard componentId={componentId} />
          <CoinBalanceCard />
          <UserBenefits componentId={componentId} />
        </View>
      ) : (
        <InboxContainer componentId={componentId} qty={3} />
      )}
    </ScrollView>
  );
}

const styles = StyleSheet.create({ cards: { gap: 16, paddingVertical: 24 } });
