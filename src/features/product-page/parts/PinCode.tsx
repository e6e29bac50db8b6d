import { useEffect, useEffectEvent, useState } from 'react';
import { getShopperMessage } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { SvgRes } from '@/design/resources';
import { typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { chainActionCreators, useAppDispatch, useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { CloseButton, Touchable } from '@/ui/controls';
import { defineSchema, FormWrapper, regexSchemaPresets, TextInputField, textContentPresets, useForm } from '@/ui/forms';
import { useStillHere } from '@/ui/screen';
import { ToastNotification } from '@/ui/toast';
import { getPinCodeOption } from '../model/shippingOptions';
import { ShippingRadioGroup } from './ShippingRadioGroup';
import type { SectionProps } from './section';

const testIds = automation.id.ProductDisplay;
const { Form, FormikPresets, ProductDisplay, ShippingOptions } = trKeys;

/** Shows whether the size can be shipped, and whether the shop delivers to the shopper's pin code. */
export function PinCode({ page: { offer, remark, scroller } }: SectionProps) {
  const tr = useTr();
  const check = useAppSelector(({ pinCode }) => pinCode?.data);
  const [isChanging, setIsChanging] = useState(false);
  const hasRunOut = offer.variant !== undefined && offer.shipStock === 0;
  // Hides the old result while the shopper types a new pin code, because it would look like the result for the new one.
  const visibleCheck = isChanging ? undefined : check;
  const refusal = remark.place === 'shipping' ? remark.text : undefined;
  return (
    <View style={styles.section}>
      <ShippingRadioGroup items={[getPinCodeOption(visibleCheck, offer, tr, refusal)]} value="ship" hideRadio />
      {!hasRunOut && <PinCodeStatus scroller={scroller} isChanging={isChanging} setIsChanging={setIsChanging} />}
    </View>
  );
}

type PinCodeStatusProps = Pick<SectionProps['page'], 'scroller'> & {
  isChanging: boolean;
  setIsChanging: (isChanging: boolean) => void;
};

function PinCodeStatus({ scroller, isChanging, setIsChanging }: PinCodeStatusProps) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const home = useAppSelector(({ user }) => user.data.defaultAddress?.postalCode);
  const { checkedPinCode, delivery_codes: reached = [] } = useAppSelector(({ pinCode }) => pinCode?.data) ?? {};
  const currentPinCode = checkedPinCode ?? home;

  const check = (pinCode: string) => chainActionCreators().pinCode.verifyPinCodeEligibility(dispatch, pinCode);
  const checkHome = useEffectEvent(() => {
    if (home && !checkedPinCode) check(home).catch(ignore);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: a link can open this page before the member's address has loaded
  useEffect(() => checkHome(), [home]);

  if (isChanging) {
    const close = () => setIsChanging(false);
    return <PinCodeForm initialPinCode={currentPinCode} scroller={scroller} onCheck={check} onClose={close} />;
  }
  if (!currentPinCode)
    return (
      <Touchable role="button" hitSlop={12} style={styles.start} onPress={() => setIsChanging(true)}>
        <Text style={[styles.strong, styles.link]}>{tr.string(ProductDisplay.CHECK_DELIVERY_ELIGIBILITY)}</Text>
      </Touchable>
    );
  const isReached = reached.length > 0;
  const Sign = isReached ? SvgRes.GreenCheck : SvgRes.CloseRed;
  return (
    <View style={styles.row}>
      <View style={styles.place}>
        <Text style={styles.strong}>{currentPinCode}</Text>
        {/* Hidden from screen readers, because the line above says the same in words when a size is selected. */}
        {checkedPinCode && <Sign aria-hidden />}
      </View>
      <Touchable role="button" hitSlop={14} testID={testIds.ChangeLink} onPress={() => setIsChanging(true)}>
        <Text style={styles.link}>{tr.string(ShippingOptions.CHANGE)}</Text>
      </Touchable>
    </View>
  );
}

type FormProps = Pick<SectionProps['page'], 'scroller'> & {
  initialPinCode?: string;
  onCheck: (pinCode: string) => Promise<unknown>;
  onClose: () => void;
};

/** A form with a single field, which is submitted when the shopper leaves the field. */
function PinCodeForm({ initialPinCode = '', scroller, onCheck, onClose }: FormProps) {
  const tr = useTr();
  const isStillHere = useStillHere();
  const wrong = tr.string(FormikPresets.INVALID_PIN_CODE);
  const formik = useForm({
    initialValues: { pincode: initialPinCode },
    validationSchema: () =>
      defineSchema({
        pincode: regexSchemaPresets(tr).amaPinCode.label(tr.string(Form.PIN_CODE)).required(wrong),
      }),
    onSubmit: ({ pincode }) =>
      onCheck(pincode).then(
        // The shopper may have closed this form in the meantime and opened a new one, which must stay open.
        () => void (isStillHere() && onClose()),
        (error) => ToastNotification(getShopperMessage(error), 'negative'),
      ),
  });
  return (
    <FormWrapper
      formik={formik}
      parentRef={scroller}
      inputAccessoryViewID="DeliveryEligibilityInput"
      contentContainerStyle={styles.form}
    >
      <TextInputField
        formik={formik}
        fieldName="pincode"
        label={tr.string(Form.PIN_CODE)}
        // The form closes when the check succeeds, so text that is typed during the check would be lost.
        editable={!formik.isSubmitting}
        underlineReqiredIfDisabled
        {...textContentPresets.pinCode}
        updateValue={(text) => text.replace(/\s/g, '')}
        onBlur={() => void formik.submitForm()}
      />
      <View style={styles.close}>
        <CloseButton onDebouncedPress={onClose} />
      </View>
    </FormWrapper>
  );
}

const styles = StyleSheet.create({
  section: { marginTop: 24 },
  form: { marginHorizontal: 0 },
  start: { alignSelf: 'flex-start', marginBottom: 40 },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', marginBottom: 40 },
  place: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  strong: typography.paragraphBold,
  link: { ...typography.meta, textDecorationLine: 'underline' },
  close: { position: 'absolute', top: 15, right: 0 },
});
