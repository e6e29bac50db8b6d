import type { ComponentProps } from 'react';
import { ScrollView } from '@/platform/ui';
import { PopupStep } from '@/ui/popups';

type Props = ComponentProps<typeof PopupStep> & { isCheckoutMode: boolean };

/** In the checkout it is a step of the popup; on a screen the header says what is done, and leads back. */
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
