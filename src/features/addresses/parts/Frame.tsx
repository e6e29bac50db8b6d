import type { ComponentProps } from 'react';
import { ScrollView } from '@/platform/ui';
import { PopupStep } from '@/ui/popups';

type Props = ComponentProps<typeof PopupStep> & { isCheckoutMode: boolean };

/**
 * In the checkout, this is a step of the popup. On a screen of the account, the header already has the title and the
 * back button.
 */
export function Frame({ isCheckoutMode, scroller, contentStyle, children, footer, ...step }: Props) {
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
