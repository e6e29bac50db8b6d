import { createEmitter } from '@/platform/events';
import { stage } from '@/platform/stage';
import { createWalletDetails, simulatedShopper } from './shopper';
import type {
  PaymentAddress,
  PaymentDetails,
  PaymentMethodData,
  PaymentOptions,
  PaymentResponse,
  SheetEvent,
  WalletMethod,
} from './types';

type SheetEventName = 'shippingaddresschange' | 'shippingoptionchange';

/** The shopper's next step on the payment sheet. Tests script the steps one by one. */
export type SheetStep = 'authorise' | { shippingAddress: PaymentAddress } | { shippingOption: string };

const updateTimeout = 30_000;
const createClosedError = () => new Error('AbortError');

/** Simulates the phone's payment sheet, with the interface of the W3C Payment Request API. Nothing is ever charged. */
export class PaymentRequest<Method extends WalletMethod> {
  shippingAddress: PaymentAddress | null = null;
  shippingOption: string | null = null;

  private readonly method: Method;
  private readonly addresses: [PaymentAddress, ...PaymentAddress[]];
  private readonly emitter = createEmitter();
  private readonly eventsWithListener = new Set<SheetEventName>();

  constructor(
    [{ supportedMethods, data }]: [PaymentMethodData<Method>],
    private details: PaymentDetails,
    options: PaymentOptions = {},
  ) {
    this.method = (Array.isArray(supportedMethods) ? supportedMethods[0] : supportedMethods) as Method;
    const { countryCode = 'US' } = data as { countryCode?: string };
    this.addresses = simulatedShopper.addresses(countryCode);
    if (options.requestShipping) this.shippingAddress = this.addresses[0];
    this.selectOfferedOption();
  }

  addEventListener(event: SheetEventName, handler: (event: SheetEvent) => void): void {
    this.eventsWithListener.add(event);
    this.emitter.on(event, handler);
  }

  /** Rejects with "AbortError" if the shopper closes the sheet. */
  async show(): Promise<PaymentResponse<Method>> {
    // Apple's sheet opens with an address, and immediately asks the app for the cost of delivery to this address.
    if (this.method === 'apple-pay' && this.shippingAddress) await this.update('shippingaddresschange');
    for (;;) {
      const step = await this.nextStep();
      if (step === 'authorise') return this.response();
      if ('shippingOption' in step) {
        this.shippingOption = step.shippingOption;
        await this.update('shippingoptionchange');
      } else {
        this.shippingAddress = step.shippingAddress;
        await this.update('shippingaddresschange');
      }
    }
  }

  private nextStep(): Promise<SheetStep> {
    const { total, displayItems, shippingOptions = [], invalidShipping } = this.details;
    const address = this.shippingAddress;
    const lines = [...displayItems, total].map(({ label, amount }) => `${label}: ${amount.value} ${amount.currency}`);
    if (address) lines.push(`To ${address.addressLine.join(', ')}, ${address.city}`);
    const option = shippingOptions.find(({ id }) => id === this.shippingOption);
    if (option) lines.push(`By ${option.label}`);
    if (invalidShipping) lines.push('This address cannot be delivered to.');

    const choices: { label: string; answer: SheetStep | Error }[] = [];
    if (!invalidShipping) choices.push({ label: 'Authorise', answer: 'authorise' });
    for (const { id, label } of shippingOptions)
      if (id !== this.shippingOption) choices.push({ label: `Send by ${label}`, answer: { shippingOption: id } });
    for (const other of address ? this.addresses : [])
      if (other !== address)
        choices.push({ label: `Send to ${other.addressLine[0]}`, answer: { shippingAddress: other } });
    choices.push({ label: 'Close the sheet', answer: createClosedError() });

    return stage.ask<SheetStep>({
      kind: 'payments',
      op: 'show',
      args: [this.method, this.details],
      title: 'Payment',
      text: lines.join('\n'),
      choices,
      fallback: stage.isOn ? createClosedError() : new Error('NotSupportedError'),
    });
  }

  /** Waits for the new payment details from the app. If none arrive within 30 seconds, the sheet keeps the old ones. */
  private async update(event: SheetEventName): Promise<void> {
    if (!this.eventsWithListener.has(event)) return;
    this.details = await new Promise<PaymentDetails>((updateWith) => {
      const timer = setTimeout(() => updateWith(this.details), updateTimeout);
      this.emitter.emit(event, {
        updateWith: (details: PaymentDetails) => {
          clearTimeout(timer);
          updateWith(details);
        },
      });
    });
    this.selectOfferedOption();
  }

  /** Selects the first delivery option if the selected one is no longer offered. */
  private selectOfferedOption(): void {
    const { shippingOptions = [] } = this.details;
    if (shippingOptions.some(({ id }) => id === this.shippingOption)) return;
    this.shippingOption = (this.shippingAddress && shippingOptions[0]?.id) ?? null;
  }

  private response(): PaymentResponse<Method> {
    const [billing] = this.addresses;
    return {
      details: createWalletDetails[this.method]({ shipping: this.shippingAddress, billing }),
      paymentDescription: simulatedShopper.card,
      payerEmail: simulatedShopper.email,
      shippingAddress: this.shippingAddress,
      billingAddress: billing,
      complete: (result) => stage.answer('payments', 'complete', [result], undefined),
    };
  }
}

stage.addButton('payments', 'The next sheet is authorised', () =>
  stage.scriptNextAnswer('payments', 'show', 'authorise'),
);
stage.addButton('payments', 'The next sheet is closed', () =>
  stage.scriptNextAnswer('payments', 'show', createClosedError()),
);
stage.addButton('payments', 'The next sheet fails', () =>
  stage.scriptNextAnswer('payments', 'show', new Error('The sheet failed.')),
);
