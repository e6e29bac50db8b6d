import type { EGiftCardDetails } from '../../src/records/cart.ts';
import type { Shop } from '../http/call.ts';
import { between } from '../random.ts';

/** An e-gift card comes by e-mail, which alone knows its PIN. */
export function sendGiftCard({ giftCards, letters }: Shop, order: string, value: number, greeting: EGiftCardDetails) {
  const number = `600649${order.padStart(15, '0')}`;
  const pin = String(between(1000, 9999, number));
  giftCards.set(number, { pin, balance: value });
  letters.push({
    to: greeting.recipientEmail,
    subject: `${greeting.fromName} has sent you a gift card`,
    text: `${greeting.message}\nNumber ${number}, PIN ${pin}`,
  });
}
