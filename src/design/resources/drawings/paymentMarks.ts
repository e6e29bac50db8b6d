type PaymentMark = { word: string; ink: string; ground?: string };

const fontName = 'Arial-BoldMT';

/** Returns the largest font size at which all lines fit. `largest` keeps short names from becoming too big. */
const getFontSize = (lines: string[], width: number, height: number, largest: number) => {
  const longest = Math.max(...lines.map((line) => line.length));
  return Math.min(width / (longest * 0.62), (height / lines.length) * 0.78, largest);
};

const drawText = (word: string, ink: string, width: number, height: number, margin: number, largest: number) => {
  const lines = word.split('\n');
  const size = getFontSize(lines, width - 2 * margin, height - margin, largest);
  const top = height / 2 - ((lines.length - 1) * size * 1.1) / 2 + size * 0.36;
  return lines
    .map(
      (line, at) =>
        `<text x="${width / 2}" y="${(top + at * size * 1.1).toFixed(2)}" text-anchor="middle" font-family="${fontName}" font-size="${size.toFixed(2)}" fill="${ink}">${line}</text>`,
    )
    .join('');
};

/** A small card with the name of the brand. All cards have the same size, and none copies a real logo. */
const drawCard = ({ word, ink, ground = '#FFFFFF' }: PaymentMark) =>
  '<svg xmlns="http://www.w3.org/2000/svg" width="48" height="32" viewBox="0 0 48 32">' +
  `<rect x=".5" y=".5" width="47" height="31" rx="4" fill="${ground}" stroke="${ground === '#FFFFFF' ? '#D8D8D8' : ground}"/>` +
  `${drawText(word, ink, 48, 32, 5, 12)}</svg>`;

/** Only the name, for buttons with their own background. */
const drawName = ({ word, ink }: PaymentMark) => {
  const width = Math.round(word.length * 14.5);
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="28" viewBox="0 0 ${width} 28">${drawText(word, ink, width, 28, 1, 24)}</svg>`;
};

export const paymentMarks = {
  afterpay: drawCard({ word: 'afterpay', ink: '#FFFFFF', ground: '#000000' }),
  afterpayName: drawName({ word: 'afterpay', ink: '#000000' }),
  amex: drawCard({ word: 'AMEX', ink: '#FFFFFF', ground: '#2C6FB5' }),
  applePay: drawCard({ word: 'Apple\nPay', ink: '#000000' }),
  applePayName: drawName({ word: 'Apple Pay', ink: 'currentColor' }),
  bancontact: drawCard({ word: 'Bancontact', ink: '#1E4F9C' }),
  carteBancaire: drawCard({ word: 'Carte\nBancaire', ink: '#FFFFFF', ground: '#1F6B6B' }),
  dankort: drawCard({ word: 'Dankort', ink: '#A3202B' }),
  diners: drawCard({ word: 'Diners\nClub', ink: '#1D4E89' }),
  discover: drawCard({ word: 'Discover', ink: '#B4560F' }),
  dotpay: drawCard({ word: 'Dotpay', ink: '#A3202B' }),
  eps: drawCard({ word: 'eps', ink: '#8C1D55' }),
  googlePay: drawCard({ word: 'Google\nPay', ink: '#3C4043' }),
  googlePayLight: drawName({ word: 'G Pay', ink: '#FFFFFF' }),
  ideal: drawCard({ word: 'iDEAL', ink: '#B00F62' }),
  jcb: drawCard({ word: 'JCB', ink: '#FFFFFF', ground: '#23643C' }),
  klarna: drawCard({ word: 'Klarna', ink: '#17120F', ground: '#F7B9C9' }),
  maestro: drawCard({ word: 'Maestro', ink: '#1C5FA8' }),
  masterCard: drawCard({ word: 'Master\nCard', ink: '#FFFFFF', ground: '#3A3A3A' }),
  paypal: drawCard({ word: 'PayPal', ink: '#173A7A' }),
  paypalName: drawName({ word: 'PayPal', ink: '#173A7A' }),
  rupay: drawCard({ word: 'RuPay', ink: '#2B4B8C' }),
  sofort: drawCard({ word: 'Sofort', ink: '#34343A', ground: '#F2E3DC' }),
  venmo: drawCard({ word: 'Venmo', ink: '#FFFFFF', ground: '#2B6CB0' }),
  venmoName: drawName({ word: 'Venmo', ink: '#2B6CB0' }),
  visa: drawCard({ word: 'VISA', ink: '#1F2F7A' }),
};
