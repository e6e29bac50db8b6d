import { googlePayEnabled } from '@/core/featureFlags';
import { device } from '@/platform/device';
import { wallet } from '@/platform/payments';

export const googlePaySupported = () => googlePayEnabled() && device.os === 'android';

export const applePaySupported = (applePayEnabled?: boolean) =>
  Boolean(applePayEnabled) && device.os === 'ios' && wallet.canMakePayments !== undefined;
