import type { ComponentProps } from 'react';
import { ScrollView } from '@/platform/ui';
import { PopupStep } from '@/ui/popups';

type Props = ComponentProps<typeof PopupStep> & { isCheckoutMode: boolean };

/**
 * The frame of an address form. In the checkout, it is a step of the popup, with a title and a back button. On an
 * account screen, the header of the screen already has both.
 */
export function AddressFrame({ isCheckoutMode, scroller, contentStyle, children, footer, ...step }: Props) {
  if (isCheckoutMode) return <PopupStep {...{ ...step, scroller, contentStyle, children, footer }} />;
  return (
    <>
      <ScrollView ref={scroller} contentContainerStyle={contentStyle} keyboardShouldPersistTaps="handled">
        {children}
      </ScrollView>
      {footer}
    </>
  );
}
