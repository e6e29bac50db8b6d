import { Fragment, type ReactNode, useEffect, useState } from 'react';
import { PaymentMode } from '@/commerce/payment';
import { applePaySupported } from '@/commerce/walletSupport';
import { ignore } from '@/core/ignore';
import { palette, typography } from '@/design/theme';
import { isVka } from '@/env';
import { type TextKey, trKeys, useTr } from '@/i18n';
import { ScrollView, StyleSheet, Text, View } from '@/platform/ui';
import type { PaymentInfo } from '@/records/payment';
import {
  ApiRequestStatus,
  chainActionCreators,
  getState,
  requestResult,
  useAppDispatch,
  useAppSelector,
} from '@/store';
import { automation, format } from '@/ui/automation';
import { EmptyNotice, Loadable, Ruler, RulerPreset, Spinner, Touchable } from '@/ui/controls';
import { showConfirmPopup, showErrorPopup } from '@/ui/popups';
import { PaymentDetailsUI } from '@/ui/purchase';
import { ScreenTheme, withScreenStyle, withScreenWrapper } from '@/ui/screen';
import { ToastNotification } from '@/ui/toast';
import { sortCards } from './savedCards';

const testIds = automation.id.PaymentMethodsScreen;
const { Common, PaymentMethods: texts, Settings } = trKeys;

const isCardSaved = (id: string) =>
  getState().paymentInfos?.data.payments?.some((payment) => payment.id === id) ?? false;

function useCardActions() {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const { fetchPaymentInfos, removePaymentInfo, updatePaymentInfo } = chainActionCreators().paymentInfos;
  const [isChanging, setIsChanging] = useState(false);
  const load = () => fetchPaymentInfos(dispatch);
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs once, when the screen opens
  useEffect(() => void load().catch(ignore), []);

  /**
   * Changes or removes a card. Then loads all cards again, because a request that seems to have failed may still have
   * worked.
   */
  async function change(run: () => Promise<unknown>, isDone: () => boolean, message: TextKey) {
    if (isChanging) return;
    setIsChanging(true);
    const failure = await run().then(ignore, (error: unknown) => error);
    // React Compiler does not support `||` inside the `try` block below.
    const isChanged = () => !failure || isDone();
    try {
      await load();
      if (isChanged()) ToastNotification(tr.string(message));
      else await showErrorPopup(failure);
    } catch (error) {
      await showErrorPopup(error);
    }
    setIsChanging(false);
  }

  async function remove({ id }: PaymentInfo) {
    const isSure = await showConfirmPopup({
      message: tr.string(texts.CONFIRM_REMOVE_PAYMENT),
      confirmText: tr.string(Common.REMOVE),
    });
    if (!isSure || !id) return;
    await change(
      () => removePaymentInfo(dispatch, { paymentDetailsId: id }),
      () => !isCardSaved(id),
      texts.PAYMENT_REMOVED,
    );
  }

  async function makeDefault({ id }: PaymentInfo) {
    if (!id) return;
    const paymentDetails = { defaultPayment: true };
    const isDone = () => sortCards(getState().paymentInfos?.data.payments).defaultCard?.id === id;
    const run = async () => {
      await updatePaymentInfo(dispatch, { paymentInfoId: id, paymentDetails });
      // `updatePaymentInfo` never rejects, so its error is read from the store.
      const request = requestResult(getState(), 'paymentInfos', 'updatePaymentInfo');
      if (request?.status === ApiRequestStatus.Error) throw request.error;
    };
    await change(run, isDone, texts.DEFAULT_PAYMENT_SET);
  }

  return { isChanging, load, remove, makeDefault };
}

type RowProps = { card: PaymentInfo; onRemove: () => unknown; onMakeDefault?: () => unknown };

function CardRow({ card, onRemove, onMakeDefault }: RowProps) {
  const tr = useTr();
  const action = (text: TextKey, label: TextKey, onPress: () => unknown) => (
    <Touchable
      role="button"
      aria-label={`${tr.string(label)} ${card.cardNumber?.slice(-4) ?? ''}`.trim()}
      testID={testIds.DefaultActionButton}
      style={styles.action}
      onPress={onPress}
    >
      <Text style={styles.actionText}>{tr.string(text)}</Text>
    </Touchable>
  );
  return (
    <View style={styles.row} testID={format(testIds.PaymentMethodsList, { index: card.id || 0 })}>
      <View style={styles.card} testID={testIds.DefaultPaymentCardDetails}>
        <PaymentDetailsUI paymentMode={PaymentMode.expressAndDefault} expressPaymentDetails={card} />
      </View>
      <View style={styles.actions}>
        {onMakeDefault && action(texts.SAVE_AS_DEFAULT, texts.SAVE_AS_DEFAULT, onMakeDefault)}
        {action(Common.REMOVE, texts.REMOVE_PAYMENT_METHOD, onRemove)}
      </View>
    </View>
  );
}

type SectionProps = { title: TextKey; testID: string; rows: { key: string; row: ReactNode }[] };

function Section({ title, testID, rows }: SectionProps) {
  const tr = useTr();
  return (
    <View style={styles.section} testID={testID}>
      <Text role="heading" aria-level={2} style={styles.title}>
        {tr.string(title)}
      </Text>
      {rows.map(({ key, row }, position) => (
        <Fragment key={key}>
          {position > 0 && <Ruler preset={RulerPreset.horizontalMargin24} />}
          {row}
        </Fragment>
      ))}
    </View>
  );
}

function PaymentMethodsContainer() {
  const tr = useTr();
  const cards = useAppSelector(({ paymentInfos }) => paymentInfos?.data.payments);
  const request = useAppSelector((state) => requestResult(state, 'paymentInfos', 'fetchPaymentInfos'));
  const hasApplePay = useAppSelector(({ baseStore }) => applePaySupported(baseStore.data.applepayEnabled));
  const { isChanging, load, remove, makeDefault } = useCardActions();
  const { defaultCard, others } = sortCards(cards);

  const rows = others.map((card) => ({
    key: card.id,
    row: (
      <CardRow card={card} onRemove={() => remove(card)} onMakeDefault={isVka ? () => makeDefault(card) : undefined} />
    ),
  }));
  const applePay = {
    key: 'apple',
    row: (
      <View style={styles.row} testID={testIds.ApplePay}>
        <PaymentDetailsUI paymentMode={PaymentMode.apple} />
      </View>
    ),
  };
  const all = hasApplePay ? [applePay, ...rows] : rows;
  if (isChanging) return <Spinner />;
  return (
    <Loadable
      request={request}
      onRetry={() => load().catch(ignore)}
      empty={!defaultCard && !all.length && <EmptyNotice text={tr.string(texts.NO_PAYMENT_METHODS)} />}
    >
      <ScrollView contentContainerStyle={styles.page}>
        {defaultCard && (
          <Section
            title={texts.DEFAULT_PAYMENT}
            testID={testIds.DefaultPayment}
            rows={[{ key: defaultCard.id, row: <CardRow card={defaultCard} onRemove={() => remove(defaultCard)} /> }]}
          />
        )}
        {all.length > 0 && <Section title={texts.OTHER_PAYMENT} testID={testIds.OtherPaymentMethods} rows={all} />}
      </ScrollView>
    </Loadable>
  );
}

export const PaymentMethodsScreen = withScreenStyle(withScreenWrapper(PaymentMethodsContainer), {
  theme: ScreenTheme.light,
  headerTitleScreen: Settings.PAYMENT_METHODS,
});

const styles = StyleSheet.create({
  page: { paddingBottom: 24 },
  section: { marginBottom: 46 },
  title: {
    ...typography.header4,
    paddingHorizontal: 24,
    paddingVertical: 16,
    marginBottom: 24,
    backgroundColor: palette.lightGrey,
  },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 16, paddingHorizontal: 24 },
  /** The card takes all the room beside its links. With large text, the links wrap to the next line. */
  card: { flexGrow: 1 },
  actions: { marginLeft: 'auto' },
  action: { minHeight: 44, justifyContent: 'center', alignItems: 'flex-end' },
  actionText: { ...typography.meta, textDecorationLine: 'underline' },
});
