import type { RefObject } from 'react';
import type { ScrollViewInstance } from '@/platform/ui';
import type { FormHandle } from '@/ui/forms';
import { NotBuilt } from '@/ui/NotBuilt';

type Props = {
  giftCardApplied: () => void;
  giftCardRemoved: () => void;
  /** A number that was typed but not applied must not be forgotten when the shopper goes on. */
  setFormikRef: (form: FormHandle & { isValid: boolean }) => void;
  /** Of the step around it. */
  scrollViewRef: RefObject<ScrollViewInstance | null>;
};

/** Number and PIN of a gift card that pays a part of the bag, or all of it. */
export const GiftCardContainer = (_: Props) => <NotBuilt name="GiftCardContainer" />;
