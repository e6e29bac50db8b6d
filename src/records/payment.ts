import type { Address } from './address';
import type { Order } from './order';

export type PaymentInfo = {
  id: string;
  accountHolderName?: string;
  /** The masked number, for example "411111XXXXXX1111". */
  cardNumber?: string;
  cardType?: { code?: string; name?: string };
  expiryMonth?: string;
  expiryYear?: string;
  defaultPayment?: boolean;
  saved?: boolean;
  /** The card's id at Europe's payment provider. */
  adyenSelectedReference?: string;
  billingAddress?: Address;
  /** The payment method, if it is not a card. */
  type?: 'PAYPAL' | 'venmoPaymentDetailsWsDTO' | 'AFTERPAY' | 'APPLEPAY' | 'GOOGLEPAY';
  paypalUserId?: string;
  venmoUserId?: string;
};

/** A payment method that India's back end offers for a bag. */
export type ApplicablePayment = { id: string; name: string; c_paymentType?: string };

export type PaymentInfoList = { payments: PaymentInfo[]; applicable_payment_methods?: ApplicablePayment[] };

/** The public key for encrypting card numbers, as a JSON Web Key. */
export type CardKey = {
  keyId: string;
  jwk: { kty: 'RSA'; use: 'enc'; kid: string; n: string; e: string };
};

export type CardToken = { keyId: string; token: string; maskedPan: string; cardType: string; timestamp: number };

export type ApplePaySheet = {
  countryCode: string;
  currencyCode: string;
  supportedNetworks: string[];
  merchantCapabilities: string[];
  lineItems: { label: string; amount: string; type: 'final' }[];
  shippingMethods: { identifier: string; label: string; detail: string; amount: string }[];
  total: { label: string; amount: string; type: 'final' };
};

export type GooglePaySheet = {
  apiVersion: 2;
  apiVersionMinor: 0;
  allowedPaymentMethods: {
    type: 'CARD';
    parameters: {
      allowedAuthMethods: string[];
      allowedCardNetworks: string[];
      billingAddressRequired: boolean;
      billingAddressParameters: { format: 'FULL'; phoneNumberRequired: boolean };
    };
    tokenizationSpecification: {
      type: 'PAYMENT_GATEWAY';
      parameters: { gateway: string; gatewayMerchantId: string };
    };
  }[];
  merchantInfo: { merchantId: string; merchantName: string };
  transactionInfo: {
    countryCode: string;
    currencyCode: string;
    displayItems: {
      label: string;
      price: string;
      status: 'FINAL' | 'PENDING';
      type: 'LINE_ITEM' | 'SUBTOTAL' | 'TAX';
    }[];
    totalPrice: string;
    totalPriceLabel: string;
    totalPriceStatus: 'FINAL';
  };
};

/** The reply for a refused payment also has status 200, but contains an error message instead of the order. */
export type WalletAuthorisation = { orderCode: string; orderData?: Order; errorMessage?: string };

export type VenmoClientToken = { data: { createClientToken: { clientToken: string } } };

export type AfterpayOrder = { token: string; expires: string };
