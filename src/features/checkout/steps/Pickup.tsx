import { useEffect } from 'react';
import { filterCartAsBopis, getCartTotalItemCount } from '@/commerce/entries';
import { getOrderByStoreHours } from '@/commerce/stores/hours';
import { formatStoreAddress } from '@/commerce/stores/labels';
import { toStoreFinderData } from '@/commerce/stores/records';
import { stripPhonePunctuation } from '@/commerce/text';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { chainActionCreators, useAppDispatch, useAppSelector } from '@/store';
import {
  alternatePickupPerson,
  curbSidePickupAnalytics,
  smsNotification,
  trackCheckoutPickupStep,
} from '@/store/checkoutEvents';
import { automation } from '@/ui/automation';
import { Ruler } from '@/ui/controls';
import { CheckboxField, TextInputField, textContentPresets, useForm } from '@/ui/forms';
import { goToLink, Links } from '@/ui/links';
import { showErrorPopup } from '@/ui/popups';
import { StoreDistance, useStoreDistance } from '@/ui/products';
import { CheckoutStyles } from '@/ui/styles';
import { isPickupComplete } from '../model/americanRules';
import type { Checkout } from '../model/checkout';
import {
  createPickupRules,
  emptyAlternatePerson,
  getInitialPickupValues,
  type PickupValues,
  toPickupDetails,
} from '../model/pickupForm';
import type { RowProps, StepProps } from '../page/types';
import { SectionRow } from './SectionRow';
import { StepForm } from './StepForm';

const { Checkout: texts, PickupInfo } = trKeys;

/** The pickup store, the number of items, and whether the order can still be picked up today. */
function PickupStoreInfo({ checkout }: { checkout: Checkout }) {
  const tr = useTr();
  const { cartStore, entries, shop } = checkout;
  const store = toStoreFinderData(cartStore);
  const kilometres = useStoreDistance(cartStore?.geoPoint);
  const [, pickedUp] = filterCartAsBopis(entries);
  const quantity = getCartTotalItemCount(pickedUp);
  return (
    <View style={styles.store}>
      <Text style={CheckoutStyles.textSecondary}>
        {tr.string(quantity === 1 ? texts.ITEM : texts.ITEMS, { quantity })}
      </Text>
      <View style={styles.name}>
        <Text style={CheckoutStyles.textPrimary}>{cartStore?.displayName}</Text>
        <StoreDistance kilometres={kilometres} />
      </View>
      {store && <Text style={CheckoutStyles.textSecondary}>{formatStoreAddress(store)}</Text>}
      <Text style={CheckoutStyles.textSecondary}>
        {getOrderByStoreHours(tr, cartStore?.weekOpeningHours, shop.orderThreshold)}
      </Text>
    </View>
  );
}

function SmsNotice() {
  const tr = useTr();
  return (
    <Text style={CheckoutStyles.textNotice}>
      {tr.string(PickupInfo.AGREE_TNC)}
      <Text role="link" style={styles.link} onPress={goToLink(Links.TERMS_OF_USE)}>
        {tr.string(PickupInfo.TERMS_OF_USE)}
      </Text>
      {tr.string(PickupInfo.AND)}
      <Text role="link" style={styles.link} onPress={goToLink(Links.PRIVACY)}>
        {tr.string(PickupInfo.CHECKOUT_PRIVACY_POLICY)}
      </Text>
    </Text>
  );
}

/** The step for the pickup person and curbside pickup. */
export function PickupDetailsContainer({ page }: StepProps<'pickup'>) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const { checkout } = page;
  const hasCurbside = useAppSelector(
    ({ shopTheStore }) =>
      checkout.cartStore?.curbsidePickupAllowed ?? shopTheStore?.data.preferredStore?.curbsidePickupAllowed ?? false,
  );
  const saved = useAppSelector(({ addresses }) => addresses.data.addresses);
  const back = () => page.goTo({ step: 'overview' });
  useEffect(() => void trackCheckoutPickupStep(), []);

  const formik = useForm<PickupValues>({
    validateOnMount: true,
    initialValues: getInitialPickupValues(checkout, saved),
    validationSchema: () => createPickupRules(tr),
    async onSubmit(values) {
      const { fetchCart, pickupInfo } = chainActionCreators().cart;
      await pickupInfo(dispatch, toPickupDetails(values, hasCurbside))
        .then(() => fetchCart(dispatch))
        .then(back, showErrorPopup);
    },
  });
  const { errors, setTouched, setValues, touched, values } = formik;

  function confirm() {
    trackCheckoutPickupStep();
    return formik.submitForm();
  }
  function toggleAlternate() {
    const hasAlternate = !values.hasAlternate;
    void setTouched({ ...touched, alternateFirstName: false, alternateLastName: false, alternateEmail: false }, false);
    void setValues({ ...values, ...emptyAlternatePerson, hasAlternate });
    alternatePickupPerson(hasAlternate);
    // The step shows other fields now, so the event for a view of the step is sent again.
    trackCheckoutPickupStep();
  }
  const isAlternateWrong = (['alternateFirstName', 'alternateLastName', 'alternateEmail'] as const).some(
    (name) => touched[name] && errors[name],
  );

  return (
    <StepForm
      title={tr.string(texts.PICKUP_INFO)}
      onBack={back}
      formik={{ ...formik, submitForm: confirm }}
      name="pickup"
      button={tr.string(PickupInfo.CONFIRM_PICKUP_DETAILS)}
      intro={
        <>
          <PickupStoreInfo checkout={checkout} />
          <Ruler />
        </>
      }
    >
      {hasCurbside && (
        <CheckboxField
          formik={formik}
          fieldName="curbside"
          label={tr.string(PickupInfo.CURBSIDE_PICKUP)}
          instruction={tr.string(PickupInfo.ORDER_TO_CAR)}
          onDebouncedSelect={() => {
            curbSidePickupAnalytics(checkout.cartStore?.displayName ?? '');
            void formik.setFieldValue('curbside', !values.curbside);
          }}
        />
      )}
      <Text role="heading" style={CheckoutStyles.textPrimary}>
        {tr.string(PickupInfo.PICKUP_PERSON)}
      </Text>
      <Text style={CheckoutStyles.textSecondary}>{tr.string(PickupInfo.PICKUP_PERSON_DETAIL)}</Text>
      <TextInputField
        {...textContentPresets.firstName}
        formik={formik}
        fieldName="firstName"
        label={tr.string(PickupInfo.FIRST_NAME)}
      />
      <TextInputField
        {...textContentPresets.lastName}
        formik={formik}
        fieldName="lastName"
        label={tr.string(PickupInfo.LAST_NAME)}
      />
      <TextInputField
        {...textContentPresets.email}
        formik={formik}
        fieldName="email"
        label={tr.string(PickupInfo.EMAIL)}
        instruction={tr.string(PickupInfo.EMAIL_INFO)}
        // Without the member record, the shopper must enter the e-mail address.
        editable={!checkout.user.uid}
      />
      <TextInputField
        {...textContentPresets.phone}
        formik={formik}
        fieldName="phoneNumber"
        label={tr.string(PickupInfo.PHONE)}
        updateValue={stripPhonePunctuation}
      />
      <CheckboxField
        formik={formik}
        fieldName="smsConsent"
        label={tr.string(PickupInfo.ORDER_UPDATE_SMS)}
        onDebouncedSelect={() => {
          smsNotification();
          void formik.setFieldValue('smsConsent', !values.smsConsent);
        }}
      />
      <SmsNotice />
      <CheckboxField
        formik={formik}
        fieldName="hasAlternate"
        label={tr.string(PickupInfo.ALTERNATE_PICKUP_PERSON)}
        onDebouncedSelect={toggleAlternate}
      />
      {values.hasAlternate && (
        <View>
          <Text style={CheckoutStyles.textSecondary}>{tr.string(PickupInfo.ALTERNATE_PICKUP_PERSON_DETAIL)}</Text>
          {isAlternateWrong && (
            <Text role="alert" style={CheckoutStyles.error}>
              {tr.string(PickupInfo.ERROR_ALTERNATE_SECTION)}
            </Text>
          )}
          <TextInputField
            {...textContentPresets.firstName}
            autoComplete="off"
            formik={formik}
            fieldName="alternateFirstName"
            label={tr.string(PickupInfo.FIRST_NAME)}
          />
          <TextInputField
            {...textContentPresets.lastName}
            autoComplete="off"
            formik={formik}
            fieldName="alternateLastName"
            label={tr.string(PickupInfo.LAST_NAME)}
          />
          <TextInputField
            {...textContentPresets.email}
            autoComplete="off"
            formik={formik}
            fieldName="alternateEmail"
            label={tr.string(PickupInfo.EMAIL)}
            instruction={tr.string(PickupInfo.ALTERNATE_MESSAGE)}
          />
        </View>
      )}
    </StepForm>
  );
}

/** The row of the overview that opens the pickup step. */
export function PickupInfoOverviewContainer({ page: { checkout, goTo }, disabled }: RowProps) {
  const tr = useTr();
  const { cart, cartStore } = checkout;
  const { alternativePickupPerson: other, curbside, pickupPerson } = cart.pickupInfo ?? {};
  const lines = isPickupComplete(checkout)
    ? [
        cartStore?.displayName,
        curbside && tr.string(PickupInfo.CURBSIDE_PICKUP),
        `${pickupPerson?.firstName} ${pickupPerson?.lastName}`,
        other?.firstName &&
          tr.string(PickupInfo.ALTERNATE) + [other.firstName, other.lastName].filter(Boolean).join(' '),
      ]
    : [tr.string(texts.CONFIRM_PICK_UP)];
  return (
    <SectionRow
      title={tr.string(texts.PICKUP_INFO)}
      lines={lines}
      disabled={disabled}
      automationId={automation.id.Checkout.PickupInfo}
      onPress={() => goTo({ step: 'pickup' })}
    />
  );
}

const styles = StyleSheet.create({
  store: { gap: 8, paddingHorizontal: 24, paddingVertical: 16 },
  name: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  link: { textDecorationLine: 'underline' },
});
