import { type ComponentType, useEffect, useState } from 'react';
import { tr, translationKeys } from '@/i18n';
import { ApplePay } from '@/platform/payments';
import { Alert } from '../../Alert';

/** Both flags are undefined until the phone's wallet has answered. */
type Flags = { showApplePayButton?: boolean; showApplePaySetupButton?: boolean };
type Given = Flags & { applePaySetupPress: () => Promise<void> };
type Needed = { applePayMerchantIdentifier: string };

const canPay: Flags = { showApplePayButton: true, showApplePaySetupButton: false };
const canSetUp: Flags = { showApplePayButton: false, showApplePaySetupButton: true };

/** Adds props that say whether to show the button for paying with Apple Pay, or the button for setting it up. */
export function withDigitalWallet<Props extends Partial<Given>>(Component: ComponentType<Props>) {
  return function DigitalWalletProvider(props: Omit<Props, keyof Given> & Needed) {
    const [wallet] = useState(() => new ApplePay(props.applePayMerchantIdentifier));
    const [flags, setFlags] = useState<Flags>({});

    useEffect(() => {
      if (!wallet.isEnabled()) return;
      wallet.hasActiveCard().then(
        (hasCard) => {
          if (hasCard) setFlags(canPay);
          // The shopper may have added a card before this answer arrived, so `canPay` is not overwritten.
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
    // TypeScript cannot see that these are all props of the component.
    const whole = { ...props, ...flags, applePaySetupPress } as unknown as Props;
    return <Component {...whole} />;
  };
}
