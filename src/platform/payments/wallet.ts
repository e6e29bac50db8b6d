import { device } from '@/platform/device';
import { stage } from '@/platform/stage';

const hasWallet = () => stage.isOn && device.os === 'ios';

export const wallet = {
  /** Undefined if the phone has no wallet to pay with. */
  get canMakePayments(): (() => Promise<boolean>) | undefined {
    return hasWallet() ? () => stage.answer('wallet', 'canMakePayments', [], true) : undefined;
  },
};

export class ApplePay {
  constructor(private readonly merchantId: string) {}

  isEnabled(): boolean {
    return stage.answerSync('wallet', 'isEnabled', [this.merchantId], hasWallet());
  }
  /** Returns true if the phone can open the page for adding a card. */
  canCallSetup(): boolean {
    return stage.answerSync('wallet', 'canCallSetup', [this.merchantId], hasWallet());
  }
  hasActiveCard(): Promise<boolean> {
    return stage.answer('wallet', 'hasActiveCard', [this.merchantId], hasWallet());
  }
  /** Opens the page for adding a card. Resolves to true if the wallet has a card afterwards. */
  setupApplePay(): Promise<boolean> {
    return stage.ask({
      kind: 'wallet',
      op: 'setupApplePay',
      args: [this.merchantId],
      title: 'Add a card to the wallet',
      choices: [
        { label: 'Add a card', answer: true },
        { label: 'Close', answer: false },
        { label: 'Fail', answer: new Error('The wallet cannot be reached.') },
      ],
      fallback: false,
    });
  }
}

stage.addButton('wallet', 'There is a card', () => stage.scriptAnswer('wallet', 'hasActiveCard', true));
stage.addButton('wallet', 'There is no card', () => stage.scriptAnswer('wallet', 'hasActiveCard', false));
