import { VellsClient } from '@/core/client';
import { formatCurrencyValue } from '@/core/money';

type Currency = { code: string; symbol: string };

const euro: Currency = { code: 'EUR', symbol: '€' };

/** The keys are loyalty zones and, for India, the country code. Zones that are missing here use euros. */
const currencies: Readonly<Record<string, Currency>> = {
  CZE: { code: 'CZK', symbol: 'Kč' },
  GBR: { code: 'GBP', symbol: '£' },
  POL: { code: 'PLN', symbol: 'zł' },
  USA: { code: 'USD', symbol: '$' },
  CAN: { code: 'CAD', symbol: '$' },
  IN: { code: 'INR', symbol: '₹' },
  SWE: { code: 'SEK', symbol: 'kr' },
  NOR: { code: 'NOK', symbol: 'kr' },
  DNK: { code: 'DKK', symbol: 'kr' },
  // There is no symbol for Swiss francs here, so show amounts in francs with their currency code.
  CHE: { code: 'CHF', symbol: '€' },
};

const getCurrency = (zone = '') => currencies[zone] ?? euro;

export const getCurrencyForLoyaltyZone = (zone?: string) => getCurrency(zone).symbol;
export const getCurrencyCodeForLoyaltyZone = (zone?: string) => getCurrency(zone).code;

export const normalizeCurrencyValue = (codeOrZone: string, symbol: string, amount: number | string) =>
  codeOrZone === 'GBP' || codeOrZone === 'GBR' ? `${symbol}${amount}` : `${amount}${symbol}`;

export const formatPriceWithCurrencyIcon = (value: number) =>
  formatCurrencyValue(value, getCurrencyCodeForLoyaltyZone(VellsClient.getInstance().getAppCountry()));
