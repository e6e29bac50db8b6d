import { type ReactNode, useRef } from 'react';
import type { ScrollViewInstance } from '@/platform/ui';
import { StyleSheet, View } from '@/platform/ui';
import { CTAButton, CTAButtonPreset } from '@/ui/controls';
import { type FormHandle, FormWrapper } from '@/ui/forms';
import { PopupStep } from '@/ui/popups';
import { CheckoutStyles } from '@/ui/styles';

type Props = {
  title: string;
  onBack: () => void;
  formik: FormHandle & { isValid: boolean; submitForm: () => Promise<unknown> };
  /** Names the bar on the keyboard. */
  name: string;
  button: string;
  automationId?: string;
  isBusy?: boolean;
  /** Above the form. */
  intro?: ReactNode;
  children: ReactNode;
};

/** A step that is a form. A press on its button says what is still wrong, even while it looks disabled. */
export function StepForm({
  title,
  onBack,
  formik,
  name,
  button,
  automationId,
  isBusy = false,
  intro,
  children,
}: Props) {
  const scroller = useRef<ScrollViewInstance>(null);
  return (
    <PopupStep
      title={title}
      onBack={onBack}
      scroller={scroller}
      footer={
        <View style={CheckoutStyles.cTAContainer}>
          <CTAButton
            preset={CTAButtonPreset.primary}
            title={button}
            automationId={automationId}
            disabled={!formik.isValid}
            loading={isBusy || formik.isSubmitting}
            onDebouncedPress={formik.submitForm}
            onDebouncedPressWhenDisabled={formik.submitForm}
          />
        </View>
      }
    >
      {intro}
      <FormWrapper formik={formik} inputAccessoryViewID={name} parentRef={scroller} contentContainerStyle={styles.form}>
        {children}
      </FormWrapper>
    </PopupStep>
  );
}

const styles = StyleSheet.create({ form: { marginHorizontal: 0, paddingHorizontal: 24, paddingVertical: 16, gap: 4 } });
