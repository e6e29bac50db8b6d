import { type ComponentType, useEffect, useState } from 'react';
import { tr, translationKeys } from '@/i18n';
import { ApplePay } from '@/platform/payments';
import { Alert } from '../../Alert';

/** Neither is there until the phone's wallet has answered. */
type Flags = { showApplePayButton?: boolean; showApplePaySetupButton?: boolean };
type Given = Flags & { applePaySetupPress: () => Promise<void> };
type Needed = { applePayMerchantIdentifier: string };

const canPay: Flags = { showApplePayButton: true, showApplePaySetupButton: false };
const canSetUp: Flags = { showApplePayButton: false, showApplePaySetupButton: true };

/** Tells a component whether to offer Apple Pay, or at least to add a card to it. */
export function withDigitalWallet<Props extends Partial<Given>>(Component: ComponentType<Props>) {
  return function DigitalWalletProvider(props: Omit<Props, keyof Given> & Needed) {
    const [wallet] = useState(() => new ApplePay(props.applePayMerchantIdentifier));
    const [flags, setFlags] = useState<Flags>({});

    useEffect(() => {
      if (!wallet.isEnabled()) return;
      wallet.hasActiveCard().then(
        (hasCard) => {
          if (hasCard) setFlags(canPay);
          // A card may have been added before this answer came.
          else if (wallet.canCallSetup()) setFlags((known) => (known === canPay ? known : canSetUp));
        },
        (error: unknown) => console.error(error),
      );
    }, [wallet]);

    const applePaySetupPress = async () => {
      const hasCard = await wallet.setupApplePay().catch((error: unknown) => {
        console.error(error);
        return false;
      });
      if (hasCard) setFlags(canPay);
      else Alert.alert(tr.string(translationKeys.keel.cart.digitalWallet.appleError));
    };
    // The compiler cannot see that what was left out is put back.
    const whole = { ...props, ...flags, applePaySetupPress } as unknown as Props;
    return <Component {...whole} />;
  };
}
