import { GIFT_MESSAGE_MAX_LENGTH, giftWrapExtraInfo, hasGiftCardEntry, isGiftWrapNotAvailable } from '@/commerce/gifts';
import { ignore } from '@/core/ignore';
import { formatCurrencyValue } from '@/core/money';
import { imgRes } from '@/design/resources';
import { type Texts, trKeys, useTr } from '@/i18n';
import { Image, Text, View } from '@/platform/ui';
import { chainActionCreators, type Dispatch, useAppDispatch } from '@/store';
import { trackGiftMessageApplied, trackGiftWrapApplied } from '@/store/checkoutEvents';
import { queueBagChange } from '@/store/flows/cart';
import { automation } from '@/ui/automation';
import { formatCharactersLeft } from '@/ui/charactersLeft';
import { CheckboxField, TextInputField, textContentPresets, useForm } from '@/ui/forms';
import { showErrorPopup } from '@/ui/popups';
import { CheckoutStyles } from '@/ui/styles';
import type { Checkout } from '../model/checkout';
import { removeGiftCardAndAfterpay } from '../page/removeGiftCardAndAfterpay';
import type { RowProps, StepProps } from '../page/types';
import { SectionRow } from './SectionRow';
import { StepForm } from './StepForm';

const texts = trKeys.Checkout;
const testIds = automation.id.GiftCardScreen;

const formatWrapPrice = ({ giftWrapPrice = 0, defaultCurrency }: Checkout['shop']) =>
  formatCurrencyValue(giftWrapPrice, defaultCurrency?.isocode) || String(giftWrapPrice);

type GiftFormValues = { from: string; to: string; message: string; hasGiftWrap: boolean };

/** Removes the old message and gift wrap, and then adds the new ones. */
async function saveGiftOptions(
  dispatch: Dispatch,
  { from, to, message, hasGiftWrap }: GiftFormValues,
  wasWrapped: boolean,
) {
  const { addGiftCardAndMessage, fetchCart, updateRemoveGiftCardAndMessage } = chainActionCreators().cart;
  // Gift wrap changes the total, so a gift card or an Afterpay loan must be removed. Messages are free.
  if (hasGiftWrap || wasWrapped) await removeGiftCardAndAfterpay(dispatch);
  try {
    await updateRemoveGiftCardAndMessage(dispatch, { hasGiftWrap: false });
    if (from || to || message)
      await addGiftCardAndMessage(dispatch, { fromName: from, toName: to, message, hasGiftWrap });
    else if (hasGiftWrap) await updateRemoveGiftCardAndMessage(dispatch, { hasGiftWrap });
  } finally {
    await fetchCart(dispatch).catch(ignore);
  }
  trackGiftMessageApplied();
  if (hasGiftWrap) trackGiftWrapApplied();
}

/** The step for gift wrap and a gift message. */
export function GiftOptionsDetailsContainer({ page }: StepProps<'gift'>) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const { availabilities, cart, entries, shop } = page.checkout;
  const { hasGiftWrapEntry = false } = cart;
  const { fromName = '', toName = '', message = '' } = giftWrapExtraInfo(entries);
  const back = () => page.goTo({ step: 'overview' });
  const formik = useForm<GiftFormValues>({
    initialValues: { from: fromName, to: toName, message, hasGiftWrap: hasGiftWrapEntry },
    onSubmit: (gift) =>
      queueBagChange(() => saveGiftOptions(dispatch, gift, hasGiftWrapEntry)).then(back, showErrorPopup),
  });
  const left = formik.values.message
    ? formatCharactersLeft(tr, formik.values.message, GIFT_MESSAGE_MAX_LENGTH)
    : tr.string(texts.GIFT_INITIAL_CHARACTER_LIMIT, { character: GIFT_MESSAGE_MAX_LENGTH });
  return (
    <StepForm
      title={tr.string(texts.GIFT_OPTIONS_OPTIONAL)}
      titleId={testIds.GiftCardOptional}
      backId={testIds.MinusButton}
      onBack={back}
      formik={formik}
      name="GiftCard"
      button={tr.string(texts.GIT_WRAP_MESSAGE_CTA)}
      automationId={testIds.UseThisGiftBtn}
      isBusy={page.isBusy}
    >
      <Text style={CheckoutStyles.textSecondary} testID={testIds.GiftWrapMessageTitle}>
        {tr.string(texts.GIFT_WRAP_MESSAGE_TITLE)}
      </Text>
      <TextInputField
        {...textContentPresets.firstName}
        formik={formik}
        fieldName="from"
        automationId={testIds.GiftFrom}
        label={tr.string(texts.GIFT_FROM)}
      />
      <TextInputField
        {...textContentPresets.firstName}
        autoComplete="off"
        formik={formik}
        fieldName="to"
        automationId={testIds.GiftTo}
        label={tr.string(texts.GIFT_TO)}
      />
      <TextInputField
        formik={formik}
        fieldName="message"
        automationId={testIds.GiftMessage}
        label={tr.string(texts.GIFT_MESSAGE)}
        maxLength={GIFT_MESSAGE_MAX_LENGTH}
        instruction={left}
      />
      {shop.giftWrapEnabled && !isGiftWrapNotAvailable(entries, availabilities) && (
        <View>
          <CheckboxField
            formik={formik}
            fieldName="hasGiftWrap"
            label={tr.string(texts.GIFT_WRAP_CONTENT, { amount: formatWrapPrice(shop) })}
            automationId={
              formik.values.hasGiftWrap ? testIds.GiftWrapContentSelected : testIds.GiftWrapContentNotSelected
            }
          />
          <Text style={CheckoutStyles.textNotice} testID={testIds.GiftWrapDescription}>
            {tr.string(texts.GIFT_WRAP_DESCRIPTION)}
          </Text>
          <View style={CheckoutStyles.giftWrapContainer}>
            <Image
              source={imgRes.giftWrapBag}
              resizeMode="contain"
              accessible={false}
              testID={testIds.GiftWrapImage}
              style={CheckoutStyles.giftWrapImage}
            />
          </View>
        </View>
      )}
    </StepForm>
  );
}

function describeGiftOptions(tr: Texts, { cart, entries, shop }: Checkout) {
  if (!hasGiftCardEntry(entries)) return tr.string(texts.OPTIONAL);
  if (!cart.hasGiftWrapEntry) return tr.string(texts.GIFT_MESSAGE_ADDED);
  const { fromName, toName, message } = giftWrapExtraInfo(entries);
  const text = fromName || toName || message ? texts.GIFT_WRAP_AND_MESSAGE_ADDED : texts.GIFT_WRAP_ADDED;
  return tr.string(text, { amount: formatWrapPrice(shop) });
}

/** The row of the overview that opens the step for gift options. */
export function GiftOptionOverviewContainer({ page: { checkout, goTo }, disabled }: RowProps) {
  const tr = useTr();
  return (
    <SectionRow
      title={tr.string(texts.GIFT_OPTIONS)}
      lines={[describeGiftOptions(tr, checkout)]}
      disabled={disabled}
      automationId={automation.id.Checkout.GiftOptionsContainer}
      onPress={() => goTo({ step: 'gift' })}
    />
  );
}
