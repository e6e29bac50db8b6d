import { useState } from 'react';
import { makePhoneCallToStore } from '@/commerce/stores/externalApps';
import { ignore } from '@/core/ignore';
import { navShowModal, rememberScreen } from '@/core/navigation';
import { SvgRes } from '@/design/resources';
import { typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { ActivityIndicator, StyleSheet, Text, View } from '@/platform/ui';
import { chainActionCreators, useAppDispatch } from '@/store';
import { automation } from '@/ui/automation';
import { TextWithVellsUnderline } from '@/ui/controls';
import { showErrorPopup } from '@/ui/popups';
import type { Details } from '../model/records';

const testIds = automation.id.OrderHistoryDetailsOnline;

type Props = { store: NonNullable<Details['storeAddress']> };

/**
 * The pickup store, with a link to its page. An order contains only the address of the store, so a press on the link
 * first searches for the store.
 */
export function PickupStore({ store }: Props) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const [isSearching, setIsSearching] = useState(false);
  const { addressLine1 = '', displayName = '', phone, town = '', typeOfPickup } = store;

  async function findStore() {
    const query = `${addressLine1} ${town}`;
    const searchResult = await chainActionCreators().storeInfo.fetchNearByStores(dispatch, { query, radius: 10 });
    return searchResult.storeStockData.find(({ addLine1, city }) => `${addLine1} ${city}` === query);
  }
  async function open() {
    const isWaiting = rememberScreen();
    setIsSearching(true);
    const outcome = await findStore().then(
      (cartStore) => ({ cartStore }),
      (error: unknown) => ({ error }),
    );
    setIsSearching(false);
    // The shopper may have opened another screen in the meantime, which the page of the store must not cover.
    if (!isWaiting()) return;
    if ('error' in outcome) return void showErrorPopup(outcome.error);
    const { cartStore } = outcome;
    if (!cartStore) return;
    const passProps = { storeRef: cartStore.storeId, cartStore };
    await navShowModal({ name: 'StoreDetailsScreen', passProps }).catch(ignore);
  }

  return (
    <>
      <View style={styles.row} testID={testIds.StorePickupInfo}>
        <Text style={typography.meta}>{tr.string(trKeys.Order.IN_STORE_PICK_UP_NAME, { fullName: '' })}</Text>
        {isSearching ? <ActivityIndicator /> : <TextWithVellsUnderline label={displayName} onDebouncedPress={open} />}
      </View>
      {typeOfPickup === 'Curbside' && (
        <View style={styles.row} testID={testIds.CurbsideContainer}>
          <SvgRes.CurbSide aria-hidden testID={testIds.CrubsideIcon} />
          <Text style={typography.meta} testID={testIds.CrubsidePickup}>
            {tr.withColon(tr.string(trKeys.PickupInfo.CURBSIDE_PICKUP))}
          </Text>
          {phone && (
            <TextWithVellsUnderline
              label={tr.string(trKeys.StoreDetails.CALL_STORE)}
              automationId={testIds.CallStore}
              onDebouncedPress={() => makePhoneCallToStore(phone)}
            />
          )}
        </View>
      )}
    </>
  );
}

const styles = StyleSheet.create({ row: { flexDirection: 'row', alignItems: 'center', gap: 4, minHeight: 44 } });
