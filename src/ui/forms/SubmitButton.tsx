import type { ComponentProps } from 'react';
import { CTAButton, CTAButtonPreset } from '@/ui/controls';

type Props = {
  formik: { isValid: boolean; isSubmitting: boolean; submitForm: () => unknown };
  title: string;
} & Pick<ComponentProps<typeof CTAButton>, 'automationId' | 'disabled' | 'loading' | 'style'>;

/**
 * The button reacts to presses even while it looks inactive, because submitting an incomplete form shows what is
 * missing.
 */
export const SubmitButton = ({ formik, title, loading = false, disabled, ...button }: Props) => (
  <CTAButton
    {...button}
    preset={CTAButtonPreset.primary}
    title={title}
    loading={formik.isSubmitting || loading}
    disabled={(disabled ?? !formik.isValid) && !formik.isSubmitting}
    onDebouncedPress={formik.submitForm}
    onDebouncedPressWhenDisabled={formik.submitForm}
  />
);
