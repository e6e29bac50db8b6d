import { useState } from 'react';
import { ignore } from '@/core/ignore';
import { type NavTransitionType, navDismissOrPop } from '@/core/navigation';
import { typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text } from '@/platform/ui';
import { useAppDispatch } from '@/store';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset } from '@/ui/controls';
import { showErrorPopup } from '@/ui/popups';
import { ScreenTheme, withScreenStyle } from '@/ui/screen';
import { movePickupsToStore } from '../preferredStore';
import { QuestionPage } from './QuestionPage';

const testIds = automation.id.SelectYourStore;
const { ItemAlreadyInCart, SHOP_THE_STORE, StoreDetails } = trKeys;

type Props = {
  componentId: string;
  navTransitionType?: NavTransitionType;
  storeName?: string;
  storeId?: string;
};

/**
 * Asks the shopper to confirm another pickup store. All pickups of a bag use the same store, so those in the bag move
 * to the new one.
 */
function ChangeStoreInfo({ storeName, storeId = '', ...screen }: Props) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const [isBusy, setIsBusy] = useState(false);
  const close = () => navDismissOrPop(screen).catch(ignore);

  const change = async () => {
    setIsBusy(true);
    const failure = await movePickupsToStore(dispatch, storeId).then(ignore, (error: unknown) => ({ error }));
    setIsBusy(false);
    if (failure) return showErrorPopup(failure.error);
    return close();
  };

  return (
    <QuestionPage
      testID={testIds.ChangeStoreText}
      buttons={
        <>
          <CTAButton
            preset={CTAButtonPreset.primary}
            title={tr.string(StoreDetails.CHANGE_STORE)}
            automationId={testIds.ChangeStoreButton}
            loading={isBusy}
            onDebouncedPress={change}
          />
          <CTAButton
            preset={CTAButtonPreset.secondary}
            title={tr.string(StoreDetails.CANCEL_CHANGE)}
            automationId={testIds.CancelStoreButton}
            disabled={isBusy}
            onDebouncedPress={close}
          />
        </>
      }
    >
      <Text style={styles.bold}>{tr.string(ItemAlreadyInCart.BOPIS_CHANGE_STORE_MESSAGE, { storeName })}</Text>
      <Text style={styles.text}>{tr.string(ItemAlreadyInCart.BOPIS_ITEM_IN_CART)}</Text>
      <Text style={[styles.text, styles.note]}>{tr.string(ItemAlreadyInCart.BOPIS_ITEM_IN_CART_NOTE)}</Text>
    </QuestionPage>
  );
}

export const ChangeStoreInfoScreen = withScreenStyle(ChangeStoreInfo, {
  theme: ScreenTheme.light,
  headerTitleScreen: SHOP_THE_STORE.CHANGE_PICKUP_STORE,
});

const styles = StyleSheet.create({
  text: { ...typography.paragraph, fontSize: 20, lineHeight: 28 },
  bold: { ...typography.paragraphBold, fontSize: 20, lineHeight: 28 },
  note: { marginTop: 16 },
});
