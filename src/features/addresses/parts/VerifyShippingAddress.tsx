import { useState } from 'react';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset, Ruler, RulerPreset, Spinner } from '@/ui/controls';
import { useUnsavedChanges } from '@/ui/popups';
import { AddressLines } from '@/ui/purchase';
import { CheckoutStyles } from '@/ui/styles';
import type { AddressCheckProps } from '../types';
import { useAddressCheck } from '../useAddressCheck';
import { AddressChoice } from './AddressChoice';
import { AddressFrame } from './AddressFrame';

const texts = trKeys.ShippingInformation;
const testIds = automation.id.ShippingDetails;

/** Shows the entered address beside the suggestions of the address service, if the service could not confirm it. */
export function VerifyShippingAddressContainer(props: AddressCheckProps) {
  const { isCheckoutMode, entered, onEdit, onLeave } = props;
  const tr = useTr();
  useUnsavedChanges(true);
  const { verdict, isSaving, save } = useAddressCheck(props);
  const suggestions = verdict?.suggestions;
  const [position, setPosition] = useState(-1);
  const selectedSuggestion = suggestions?.[position];
  const groupLabel = tr.string(texts.INSURE_DELIVERY_USE_DIFFERENT_ADDRESS);

  const buttons = verdict && (
    <View style={CheckoutStyles.cTAContainer}>
      {suggestions?.length ? (
        <CTAButton
          preset={CTAButtonPreset.primary}
          title={tr.string(texts.USE_VERIFIED)}
          disabled={!selectedSuggestion}
          loading={isSaving}
          automationId={testIds.UseVerifiedCTA}
          onDebouncedPress={() => selectedSuggestion && save(selectedSuggestion, { isVerified: true })}
        />
      ) : (
        <CTAButton
          preset={CTAButtonPreset.primary}
          title={tr.string(texts.EDIT_ADDRESS)}
          loading={isSaving}
          automationId={testIds.EditAddressCTA}
          onDebouncedPress={onEdit}
        />
      )}
      <CTAButton
        preset={CTAButtonPreset.secondary}
        title={tr.string(texts.USE_ENTERED)}
        loading={isSaving}
        automationId={testIds.UseEnteredAddressCTA}
        onDebouncedPress={() => save(entered, verdict)}
      />
    </View>
  );
  return (
    <AddressFrame
      isCheckoutMode={isCheckoutMode}
      title={tr.string(texts.VERIFY_SHIPPING_ADDRESS)}
      titleId={testIds.VerifyShippingAddress}
      // Leads back to the form, which still contains what was typed. While the address is being saved, this leads to
      // the list of addresses instead, where the new address will appear.
      onBack={isSaving ? onLeave : onEdit}
      backId={testIds.Minus}
      contentStyle={[CheckoutStyles.content, styles.content]}
      footer={buttons}
    >
      {!verdict && <Spinner />}
      {verdict && (
        <>
          <View testID={testIds.EnteredAddress} style={styles.entered}>
            <Text role="heading" style={CheckoutStyles.textPrimary}>
              {tr.string(texts.YOU_ENTERED)}
            </Text>
            <AddressLines address={entered} />
          </View>
          <Ruler preset={RulerPreset.horizontalMarginBottom24} />
          {suggestions?.length === 0 && (
            <Text role="alert" testID={testIds.AddressError} style={CheckoutStyles.error}>
              {tr.string(texts.CANNOT_VERIFY_ADDRESS)}
            </Text>
          )}
          {Boolean(suggestions?.length) && (
            <View role="radiogroup" aria-label={groupLabel}>
              <Text style={[CheckoutStyles.textSecondary, styles.hint]}>{groupLabel}</Text>
              {suggestions?.map((address, at) => (
                <AddressChoice
                  // biome-ignore lint/suspicious/noArrayIndexKey: the order of the list never changes
                  key={at}
                  address={address}
                  isChosen={at === position}
                  onChoose={() => setPosition(at)}
                  title={<Text style={CheckoutStyles.textPrimary}>{tr.string(texts.VERIFIED_ADDRESS)}</Text>}
                  automationId={testIds.VerifiedAddressRadioButton}
                />
              ))}
            </View>
          )}
        </>
      )}
    </AddressFrame>
  );
}

const styles = StyleSheet.create({
  content: { paddingBottom: 16 },
  entered: { gap: 4, paddingVertical: 16 },
  hint: { marginBottom: 8 },
});
