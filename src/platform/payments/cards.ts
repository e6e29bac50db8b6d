import { uuid4 } from '@/platform/crypto';
import { device, isThisMachine } from '@/platform/device';
import { http } from '@/platform/http';
import { stage } from '@/platform/stage';

export type CardFields = {
  number?: string;
  expiryMonth?: string;
  expiryYear?: string;
  securityCode?: string;
  holder?: string;
};
export type EncryptedCard = {
  encryptedCardNumber?: string;
  encryptedExpiryMonth?: string;
  encryptedExpiryYear?: string;
  encryptedSecurityCode?: string;
};

export type PaymentFormAmount = { currencyCode: string; value: number; countryCode: string };
export type PaymentFormData = EncryptedCard & {
  type?: string;
  issuer?: string;
  threeDS2SdkVersion?: string;
  storePaymentMethod?: boolean;
};
/**
 * The data of a completed payment form. On Android, the data is in `mPaymentComponentData`, and a part of it in the
 * `paymentMethod` of that record.
 */
export type PaymentFormResult = PaymentFormData & {
  mPaymentComponentData?: PaymentFormData & { paymentMethod?: PaymentFormData };
};

export type PaymentAction = { type: string; url?: string; paymentData?: string; token?: string } & Record<
  string,
  unknown
>;
export type ActionResult = {
  redirectResult?: string;
  PaRes?: string;
  MD?: string;
  payload?: string;
  'threeds2.fingerprint'?: string;
  'threeds2.challengeResult'?: string;
};

const encryptedNames = {
  number: 'encryptedCardNumber',
  expiryMonth: 'encryptedExpiryMonth',
  expiryYear: 'encryptedExpiryYear',
  securityCode: 'encryptedSecurityCode',
} as const;
type EncryptedField = keyof typeof encryptedNames;

const createNoServiceError = () => new Error('This build has no card payments.');
const createCancelError = (message: string) => Object.assign(new Error(message), { code: 'cancel' });

/** Returns a placeholder for each encrypted field. It contains nothing of the field's value. */
const createEncryptedCard = (fields: EncryptedField[]): EncryptedCard =>
  Object.fromEntries(fields.map((field) => [encryptedNames[field], `staged-${field}-${uuid4()}`]));

function createFormResult(type: string): PaymentFormResult {
  const method: PaymentFormData =
    type === 'scheme' || type === 'bcmc'
      ? { type, threeDS2SdkVersion: '2.2.0', ...createEncryptedCard(Object.keys(encryptedNames) as EncryptedField[]) }
      : { type, issuer: 'staged-bank' };
  if (device.os === 'ios') return { ...method, storePaymentMethod: false };
  return { mPaymentComponentData: { paymentMethod: method, storePaymentMethod: false } };
}

const approvalResults: Record<string, ActionResult> = {
  threeDS2Fingerprint: { 'threeds2.fingerprint': 'staged-fingerprint' },
  threeDS2Challenge: { 'threeds2.challengeResult': 'staged-challenge' },
};
const resultAfterRedirect: ActionResult = {
  redirectResult: 'staged-redirect',
  PaRes: 'staged-pares',
  MD: 'staged-md',
  payload: 'staged-payload',
};

const linkPattern = /<a id="\w+" href="([^"]+)">([^<]+)</g;
const decodeEntities = (html: string) => html.replace(/&#(\d+);/g, (_, code) => String.fromCharCode(Number(code)));

/**
 * Returns the links on the page of the simulated bank. A dialog shows them as buttons, because the page itself is not
 * shown.
 */
async function loadBankLinks(url = ''): Promise<{ label: string; href: string }[]> {
  const host = /^https?:\/\/([^/]+)/.exec(url)?.[1];
  if (!stage.isOn || !host || !isThisMachine(host)) return [];
  const page = await http.create({}).get<string>(url);
  return [...page.data.matchAll(linkPattern)].map(([, href = '', label = '']) => ({
    label,
    href: decodeEntities(href),
  }));
}

/**
 * Follows a link on the bank's page and returns the parameters of the link that leads back to the app. Some links open
 * a second page, and only that one contains the link back.
 */
async function readBankResult(href: string): Promise<ActionResult> {
  const [back = { href }] = await loadBankLinks(href);
  return Object.fromEntries(new URLSearchParams(back.href.split('?')[1]));
}

/** Simulates the card forms and bank pages of the payment provider. The stage records neither keys nor card data. */
export const cards = {
  encrypt(_publicKey: string, fields: CardFields): Promise<EncryptedCard> {
    const filledFields = (Object.keys(encryptedNames) as EncryptedField[]).filter((field) => fields[field]);
    return stage.answer(
      'cards',
      'encrypt',
      [filledFields],
      stage.isOn ? createEncryptedCard(filledFields) : createNoServiceError(),
    );
  },

  /** Opens the form for one payment method. Resolves to the entered data, or rejects if the shopper closes the form. */
  handleComponent(
    _clientKey: string,
    environment: string,
    method: { type?: string; name?: string },
    amount: PaymentFormAmount,
  ): Promise<PaymentFormResult> {
    return stage.ask<PaymentFormResult>({
      kind: 'cards',
      op: 'handleComponent',
      args: [environment, method, amount],
      title: method.name ?? 'Card',
      text: 'The form of the payment provider.',
      choices: [
        { label: 'Fill it in', answer: createFormResult(method.type ?? 'scheme') },
        { label: 'Close the form', answer: createCancelError('Transaction Cancelled') },
      ],
      fallback: stage.isOn ? createCancelError('Transaction Cancelled') : createNoServiceError(),
    });
  },

  /**
   * Opens the page on which the shopper approves the payment. Resolves to the bank's result, or to undefined if there
   * is none.
   */
  async handleAction(
    _clientKey: string,
    environment: string,
    action: PaymentAction,
  ): Promise<ActionResult | undefined> {
    const choices = await loadBankLinks(action.url);
    const answer = await stage.ask<ActionResult | { href: string } | undefined>({
      kind: 'cards',
      op: 'handleAction',
      args: [environment, action],
      title: 'Your bank',
      text: action.url ?? action.type,
      choices: [
        ...(choices.length
          ? choices.map(({ label, href }) => ({ label, answer: { href } }))
          : [{ label: 'Approve', answer: approvalResults[action.type] ?? resultAfterRedirect }]),
        { label: 'Answer wrongly', answer: { 'threeds2.challengeResult': 'staged-mistake' } },
        { label: 'Come back without an answer', answer: undefined },
        { label: 'Close the page', answer: createCancelError('Transaction Cancelled') },
        { label: 'Cancel the challenge', answer: createCancelError('Challenge canceled.') },
        { label: 'Report an error', answer: createCancelError('Payment has error') },
        { label: 'Fail', answer: new Error('The payment failed.') },
      ],
      fallback: stage.isOn ? createCancelError('Transaction Cancelled') : createNoServiceError(),
    });
    return answer && 'href' in answer ? readBankResult(answer.href) : answer;
  },
};
