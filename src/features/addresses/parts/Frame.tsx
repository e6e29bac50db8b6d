import type { ComponentProps } from 'react';
import { ScrollView } from '@/platform/ui';
import { PopupStep } from '@/ui/popups';

type Props = ComponentProps<typeof PopupStep> & { isCheckoutMode: boolean };

/** In the checkout it is a step of the popup; on a screen the header says what is done, and leads back. */
export function Frame({ isCheckoutMode, ...step }: Props) {
  if (isCheckoutMode) return <PopupStep {...step} />;
  return (
    <>
      <ScrollView ref={step.scroller} contentContainerStyle={step.contentStyle} keyboardShouldPersistTaps="handled">
        {step.children}
      </ScrollView>
      {step.footer}
    </>
  );
}
