import { type ComponentType, useEffect, useState } from 'react';
import { tr, translationKeys } from '@/i18n';
import { ApplePay } from '@/platform/payments';
import { Alert } from '../../Alert';

/**
 * Both flags are undefined until the phone's wallet has answered, and also if the shopper can neither pay with Apple
 * Pay nor set it up.
 */
type WalletFlags = { showApplePayButton?: boolean; showApplePaySetupButton?: boolean };
type WalletProps = WalletFlags & { applePaySetupPress: () => Promise<void> };
type MerchantProps = { applePayMerchantIdentifier: string };

const flagsForPayment: WalletFlags = { showApplePayButton: true, showApplePaySetupButton: false };
const flagsForSetup: WalletFlags = { showApplePayButton: false, showApplePaySetupButton: true };

/** Adds props that say whether to show the button for paying with Apple Pay, or the button for setting it up. */
export function withDigitalWallet<Props extends Partial<WalletProps>>(Component: ComponentType<Props>) {
  return function DigitalWalletProvider(props: Omit<Props, keyof WalletProps> & MerchantProps) {
    const [wallet] = useState(() => new ApplePay(props.applePayMerchantIdentifier));
    const [flags, setFlags] = useState<WalletFlags>({});

    useEffect(() => {
      if (!wallet.isEnabled()) return;
      wallet.hasActiveCard().then(
        (hasCard) => {
          if (hasCard) setFlags(flagsForPayment);
          // The shopper may have added a card before this answer arrived, so `flagsForPayment` is not overwritten.
          else if (wallet.canCallSetup())
            setFlags((currentFlags) => (currentFlags === flagsForPayment ? currentFlags : flagsForSetup));
        },
        (error: unknown) => console.error(error),
      );
    }, [wallet]);

    const applePaySetupPress = async () => {
      const hasCard = await wallet.setupApplePay().catch((error: unknown) => {
        console.error(error);
        return false;
      });
      if (hasCard) setFlags(flagsForPayment);
      else Alert.alert(tr.string(translationKeys.keel.cart.digitalWallet.appleError));
    };
    // TypeScript cannot see that these are all props of the component.
    const whole = { ...props, ...flags, applePaySetupPress } as unknown as Props;
    return <Component {...whole} />;
  };
}
