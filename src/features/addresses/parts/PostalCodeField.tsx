import { useEffect, useEffectEvent } from 'react';
import { getPinCodeLength } from '@/commerce/addressRules';
import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text } from '@/platform/ui';
import { chainActionCreators, useAppDispatch, useAppSelector } from '@/store';
import { Touchable } from '@/ui/controls';
import { getFieldState, TextInputField, textContentPresets } from '@/ui/forms';
import { canDeliverToPinCode, findStateOfPinCode } from '../model/pinCode';
import { useCountry } from '../useCountry';
import type { SpecialFieldProps } from './FormFields';

const { FormikPresets, ImageAltText, Sweepstakes } = trKeys;

/**
 * India's pin code. When it is complete, the delivery service says whether parcels can be delivered there, and in which
 * state it is.
 */
export function PostalCodeField({ formik, fieldName, ...input }: SpecialFieldProps) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const { isocode } = useCountry(formik.values);
  const { data, hasPendingRequest = false } = useAppSelector(({ pinCode }) => pinCode) ?? {};
  const pinCode = String(getFieldState(formik, fieldName).value ?? '');
  const isWhole = pinCode.length === getPinCodeLength(isocode);
  const reached = isWhole ? canDeliverToPinCode(data, pinCode) : undefined;

  const verifyPinCode = useEffectEvent(() => {
    if (!isWhole || reached !== undefined) return;
    chainActionCreators()
      .pinCode.verifyPinCodeEligibility(dispatch, pinCode)
      // Validates the field, so that it shows that the check has failed. If the shopper has changed the pin code in the
      // meantime, this validates the new one.
      .catch(() => formik.setFieldTouched(fieldName));
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: checks each pin code only once
  useEffect(() => verifyPinCode(), [pinCode]);

  const applyResult = useEffectEvent(() => {
    if (reached === undefined) return;
    formik.setFieldTouched(fieldName, true, !reached);
    if (reached) formik.setFieldValue('region', data && findStateOfPinCode(data));
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs for each new pin code, even with the same result
  useEffect(() => applyResult(), [pinCode, reached]);

  const isUnanswered = isWhole && reached === undefined && !hasPendingRequest;
  return (
    <>
      <TextInputField
        {...textContentPresets.zip}
        {...textContentPresets.pinCode}
        {...input}
        formik={formik}
        fieldName={fieldName}
        updateValue={(text) => text.replace(/\s/g, '')}
        instruction={reached ? tr.string(FormikPresets.ELIGIBLE_FOR_DELIVERY) : undefined}
        instructionStyle={styles.reached}
        validationIcon={() => {
          if (reached === undefined) return null;
          const [Sign, label] = reached
            ? [SvgRes.IconSuccess, ImageAltText.CHECK_MARK]
            : [SvgRes.IconCloseRed, ImageAltText.DIAGONAL_CROSS];
          return <Sign width={12} height={12} aria-label={tr.string(label)} style={styles.sign} />;
        }}
      />
      {isUnanswered && (
        <Touchable role="button" hitSlop={12} style={styles.retry} onPress={verifyPinCode}>
          <Text style={styles.retryText}>{tr.string(Sweepstakes.SWEEPSTAKES_CTA_ERROR)}</Text>
        </Touchable>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  reached: { ...typography.meta, color: palette.darkGreen },
  sign: { alignSelf: 'center' },
  retry: { alignSelf: 'flex-start', marginBottom: 8 },
  retryText: { ...typography.metaBold, textDecorationLine: 'underline' },
});
