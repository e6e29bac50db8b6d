import type { ReactNode } from 'react';
import type { normaliseGCExtraInfoToFormValue } from '@/commerce/gifts';
import { NotBuilt } from '@/ui/NotBuilt';

export type EGiftCardValues = ReturnType<typeof normaliseGCExtraInfoToFormValue>;

type Props = {
  initialValues?: Partial<EGiftCardValues>;
  withSubmitButton?: boolean;
  ctaTitle?: string;
  ctaDisabled?: boolean;
  ctaOnDebouncedPress?: (values: EGiftCardValues) => unknown;
  ctaOnDebouncedPressWhenDisabled?: (values: EGiftCardValues) => unknown;
  isLoading?: boolean;
  children?: ReactNode;
  childrenPosition?: 'TOP' | 'BOTTOM';
};

/** Who an e-gift card is for, from whom, and what it says. */
export const EGiftCardForm = (_: Props) => <NotBuilt name="EGiftCardForm" />;
