import { useState } from 'react';
import { ignore } from '@/core/ignore';
import {
  delayNavigation,
  type NavTransitionType,
  navDismissAll,
  navDismissOrPop,
  navShowModal,
} from '@/core/navigation';
import { typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text } from '@/platform/ui';
import { getState, useAppDispatch } from '@/store';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset } from '@/ui/controls';
import { showErrorPopup } from '@/ui/popups';
import { ScreenTheme, useStillHere, withScreenStyle } from '@/ui/screen';
import { moveBag, savePreferredStore } from '../preferredStore';
import { QuestionPage } from './QuestionPage';

const ids = automation.id.SelectYourStore;
const { ItemAlreadyInCart, SHOP_THE_STORE, StoreDetails } = trKeys;

type Props = {
  componentId: string;
  navTransitionType?: NavTransitionType;
  storeName?: string;
  storeId?: string;
  /** Leads back to where all this began. Otherwise the details of the store follow. */
  dismissModal?: boolean;
  /** For a screen below that goes on from here: only this one closes. */
  onSaved?: () => unknown;
  /** The store that was shown before. */
  storeRef?: { storeId?: string };
  onChangeStore?: () => unknown;
  onRemoveStore?: () => Promise<unknown>;
  onSaveStore?: () => Promise<unknown>;
};

/** What is picked up waits in one store, so a bag with such things moves along. */
function ChangeStoreInfo({ storeName, storeId = '', dismissModal, onSaved, storeRef, ...props }: Props) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const [isBusy, setIsBusy] = useState(false);
  const isStillHere = useStillHere();
  const { onChangeStore, onRemoveStore, onSaveStore } = props;

  async function leave(details: object) {
    if (onSaved) return navDismissOrPop(props);
    await navDismissAll();
    if (dismissModal) return undefined;
    await delayNavigation();
    return navShowModal({ name: 'StoreDetailsScreen', passProps: { onChangeStore, ...details } });
  }

  const change = async () => {
    setIsBusy(true);
    const failure = await savePreferredStore(dispatch, storeId)
      .then(() => moveBag(dispatch, storeId))
      .then(ignore, (error: unknown) => ({ error }));
    setIsBusy(false);
    if (failure) return showErrorPopup(failure.error).catch(ignore);
    if (isStillHere()) await leave({ storeRef: storeId, onRemoveStore }).catch(ignore);
    return onSaved?.();
  };

  const cancel = () => {
    const isSaved = getState().shopTheStore?.data.preferredStore?.storeId;
    const details = isSaved ? { storeRef: '', onRemoveStore } : { storeRef: storeRef?.storeId ?? '', onSaveStore };
    leave(details).catch(ignore);
  };

  return (
    <QuestionPage
      testID={ids.ChangeStoreText}
      buttons={
        <>
          <CTAButton
            preset={CTAButtonPreset.primary}
            title={tr.string(StoreDetails.CHANGE_STORE)}
            automationId={ids.ChangeStoreButton}
            loading={isBusy}
            onDebouncedPress={change}
          />
          <CTAButton
            preset={CTAButtonPreset.secondary}
            title={tr.string(StoreDetails.CANCEL_CHANGE)}
            automationId={ids.CancelStoreButton}
            disabled={isBusy}
            onDebouncedPress={cancel}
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
