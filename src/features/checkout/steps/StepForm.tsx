import { type ReactNode, type Ref, useRef } from 'react';
import type { ScrollViewInstance } from '@/platform/ui';
import { StyleSheet, View } from '@/platform/ui';
import { CTAButton, CTAButtonPreset } from '@/ui/controls';
import { type FormHandle, type FormNavigation, FormWrapper } from '@/ui/forms';
import { PopupStep } from '@/ui/popups';
import { CheckoutStyles } from '@/ui/styles';

/** Lets a step move the focus in its form, for example to the first field after a refusal. */
export type FormFocus = Pick<FormNavigation, 'first' | 'next'>;

type Props = {
  ref?: Ref<FormFocus>;
  title: string;
  titleId?: string;
  backId?: string;
  onBack: () => void;
  formik: FormHandle & { isValid: boolean; submitForm: () => Promise<unknown> };
  /** The ID of the bar above the keyboard. */
  name: string;
  button: string;
  automationId?: string;
  isBusy?: boolean;
  /** Shown above the form. */
  intro?: ReactNode;
  /** Another option, shown below the button. */
  otherwise?: ReactNode;
  children: ReactNode;
};

/** A step with a form. A press on its button shows what is still wrong, even while the button looks disabled. */
export function StepForm({
  ref,
  title,
  titleId,
  backId,
  onBack,
  formik,
  name,
  button,
  automationId,
  isBusy = false,
  intro,
  otherwise,
  children,
}: Props) {
  const scroller = useRef<ScrollViewInstance>(null);
  return (
    <PopupStep
      title={title}
      titleId={titleId}
      backId={backId}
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
          {otherwise}
        </View>
      }
    >
      {intro}
      <FormWrapper
        ref={ref}
        formik={formik}
        inputAccessoryViewID={name}
        parentRef={scroller}
        contentContainerStyle={styles.form}
      >
        {children}
      </FormWrapper>
    </PopupStep>
  );
}

const styles = StyleSheet.create({ form: { marginHorizontal: 0, paddingHorizontal: 24, paddingVertical: 16, gap: 4 } });
