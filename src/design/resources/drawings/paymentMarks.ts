type Word = { word: string; ink: string; ground?: string };

const face = 'Arial-BoldMT';

/** Returns the largest font size at which all lines fit. `largest` keeps short names from becoming too big. */
const sizeFor = (lines: string[], width: number, height: number, largest: number) => {
  const longest = Math.max(...lines.map((line) => line.length));
  return Math.min(width / (longest * 0.62), (height / lines.length) * 0.78, largest);
};

const text = (word: string, ink: string, width: number, height: number, margin: number, largest: number) => {
  const lines = word.split('\n');
  const size = sizeFor(lines, width - 2 * margin, height - margin, largest);
  const top = height / 2 - ((lines.length - 1) * size * 1.1) / 2 + size * 0.36;
  return lines
    .map(
      (line, at) =>
        `<text x="${width / 2}" y="${(top + at * size * 1.1).toFixed(2)}" text-anchor="middle" font-family="${face}" font-size="${size.toFixed(2)}" fill="${ink}">${line}</text>`,
    )
    .join('');
};

/** A small card with the name of the brand. All cards have the same size, and none copies a real logo. */
const card = ({ word, ink, ground = '#FFFFFF' }: Word) =>
  '<svg xmlns="http://www.w3.org/2000/svg" width="48" height="32" viewBox="0 0 48 32">' +
  `<rect x=".5" y=".5" width="47" height="31" rx="4" fill="${ground}" stroke="${ground === '#FFFFFF' ? '#D8D8D8' : ground}"/>` +
  `${text(word, ink, 48, 32, 5, 12)}</svg>`;

/** Only the name, for buttons with their own background. */
const name = ({ word, ink }: Word) => {
  const width = Math.round(word.length * 14.5);
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="28" viewBox="0 0 ${width} 28">${text(word, ink, width, 28, 1, 24)}</svg>`;
};

export const paymentMarks = {
  afterpay: card({ word: 'afterpay', ink: '#FFFFFF', ground: '#000000' }),
  afterpayName: name({ word: 'afterpay', ink: '#000000' }),
  amex: card({ word: 'AMEX', ink: '#FFFFFF', ground: '#2C6FB5' }),
  applePay: card({ word: 'Apple\nPay', ink: '#000000' }),
  applePayName: name({ word: 'Apple Pay', ink: 'currentColor' }),
  bancontact: card({ word: 'Bancontact', ink: '#1E4F9C' }),
  carteBancaire: card({ word: 'Carte\nBancaire', ink: '#FFFFFF', ground: '#1F6B6B' }),
  dankort: card({ word: 'Dankort', ink: '#A3202B' }),
  diners: card({ word: 'Diners\nClub', ink: '#1D4E89' }),
  discover: card({ word: 'Discover', ink: '#B4560F' }),
  dotpay: card({ word: 'Dotpay', ink: '#A3202B' }),
  eps: card({ word: 'eps', ink: '#8C1D55' }),
  googlePay: card({ word: 'Google\nPay', ink: '#3C4043' }),
  googlePayLight: name({ word: 'G Pay', ink: '#FFFFFF' }),
  ideal: card({ word: 'iDEAL', ink: '#B00F62' }),
  jcb: card({ word: 'JCB', ink: '#FFFFFF', ground: '#23643C' }),
  klarna: card({ word: 'Klarna', ink: '#17120F', ground: '#F7B9C9' }),
  maestro: card({ word: 'Maestro', ink: '#1C5FA8' }),
  masterCard: card({ word: 'Master\nCard', ink: '#FFFFFF', ground: '#3A3A3A' }),
  paypal: card({ word: 'PayPal', ink: '#173A7A' }),
  paypalName: name({ word: 'PayPal', ink: '#173A7A' }),
  rupay: card({ word: 'RuPay', ink: '#2B4B8C' }),
  sofort: card({ word: 'Sofort', ink: '#34343A', ground: '#F2E3DC' }),
  venmo: card({ word: 'Venmo', ink: '#FFFFFF', ground: '#2B6CB0' }),
  venmoName: name({ word: 'Venmo', ink: '#2B6CB0' }),
  visa: card({ word: 'VISA', ink: '#1F2F7A' }),
};
