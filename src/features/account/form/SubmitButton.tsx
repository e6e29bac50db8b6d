import type { ComponentProps } from 'react';
import { CTAButton, CTAButtonPreset } from '@/ui/controls';

type Props = {
  formik: { isValid: boolean; isSubmitting: boolean; submitForm: () => unknown };
  title: string;
} & Pick<ComponentProps<typeof CTAButton>, 'automationId' | 'style'>;

/** A press on an incomplete form says what is missing, so the inactive look takes presses as well. */
export const SubmitButton = ({ formik, title, ...button }: Props) => (
  <CTAButton
    {...button}
    preset={CTAButtonPreset.primary}
    title={title}
    loading={formik.isSubmitting}
    disabled={!formik.isValid && !formik.isSubmitting}
    onDebouncedPress={formik.submitForm}
    onDebouncedPressWhenDisabled={formik.submitForm}
  />
);
