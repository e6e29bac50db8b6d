export type PaymentAmount = { currency: string; value: string | number };
export type PaymentItem = { label: string; amount: PaymentAmount };
export type PaymentShippingOption = PaymentItem & { id: string; detail?: string };

/** The content of the payment sheet. */
export type PaymentDetails = {
  id: string;
  /** True if the shop cannot deliver to the chosen address. */
  invalidShipping?: boolean;
  displayItems: PaymentItem[];
  shippingOptions?: PaymentShippingOption[];
  total: PaymentItem;
};

export type PaymentOptions = {
  requestPayerPhone?: boolean;
  requestPayerEmail?: boolean;
  requestBilling?: boolean;
  requestShipping?: boolean;
  allowedCountryForShipping?: string[];
};

export type PaymentAddress = {
  recipient: string;
  addressLine: string[];
  city: string;
  dependentLocality: string;
  region: string;
  postalCode: string;
  country: string;
  sortingCode: string;
  phone: string;
};

export type ApplePayContact = {
  name: { givenName: string; familyName?: string };
  postalAddress: {
    /** Can have several lines, separated by line breaks. */
    street: string;
    city: string;
    state: string;
    postalCode: string;
    country: string;
    ISOCountryCode?: string;
  };
  phoneNumber: string;
  emailAddress: string;
};
export type ApplePayDetails = {
  shippingContact?: ApplePayContact;
  billingContact?: ApplePayContact;
  paymentData: { header: { transactionId: string } };
  paymentMethod: { displayName: string; network: string; type: string };
};
export type GooglePayDetails = {
  getPaymentToken(): Promise<{ serializedPaymentToken: string }>;
  /** The network and the last digits of the card, such as "Visa 1234". */
  paymentDescription: string;
};

export type WalletDetails = { 'apple-pay': ApplePayDetails; 'android-pay': GooglePayDetails };
export type WalletMethod = keyof WalletDetails;
export type PaymentMethodData<Method extends WalletMethod> = { supportedMethods: Method | Method[]; data: object };

export type PaymentResponse<Method extends WalletMethod = WalletMethod> = {
  details: WalletDetails[Method];
  paymentDescription: string;
  payerEmail: string;
  shippingAddress: PaymentAddress | null;
  billingAddress: PaymentAddress;
  /** Closes the payment sheet and shows the result. Further calls have no effect. */
  complete(result: 'success' | 'fail'): Promise<void>;
};

/** The handler must call `updateWith` with the new details. Otherwise the payment sheet keeps the old ones. */
export type SheetEvent = { updateWith(details: PaymentDetails): void };
