import { digitsOnly } from './inputMask';

/** The first digits and the lengths of each network's card numbers. "51-55" is a range. */
const cardNetworks = {
  visa: { starts: ['4'], lengths: [16, 18, 19] },
  mastercard: { starts: ['51-55', '2221-2720'], lengths: [16] },
  'american-express': { starts: ['34', '37'], lengths: [15] },
  discover: { starts: ['6011', '644-649', '65'], lengths: [16, 19] },
  'diners-club': { starts: ['300-305', '3095', '36', '38-39'], lengths: [14, 16, 19] },
  jcb: { starts: ['3528-3589'], lengths: [16, 17, 18, 19] },
  rupay: {
    starts: ['508500-508999', '606985-607984', '608001-608500', '652150-653149', '817200-820199'],
    lengths: [16],
  },
  maestro: { starts: ['50', '56-59', '60-61', '63-64', '66-69'], lengths: [12, 13, 14, 15, 16, 17, 18, 19] },
};

export type CardType = keyof typeof cardNetworks;
export type CardCheck = { type?: CardType; isValid: boolean };

const prefixRanges = Object.entries(cardNetworks)
  .flatMap(([type, network]) =>
    network.starts.map((range) => {
      const [from = range, to = from] = range.split('-');
      return { type: type as CardType, from, to };
    }),
  )
  // Some ranges lie within those of other networks, so the longest prefix must be checked first.
  .sort((a, b) => b.from.length - a.from.length);

function findCardType(number: string): CardType | undefined {
  return prefixRanges.find(({ from, to }) => {
    const start = number.slice(0, from.length);
    return start.length === from.length && start >= from && start <= to;
  })?.type;
}

/** Luhn check: every second digit from the right is doubled, and the sum of all digits must end in 0. */
function hasCorrectCheckDigit(number: string): boolean {
  const sum = [...number].reverse().reduce((sum, digit, at) => {
    const value = Number(digit) * (at % 2 ? 2 : 1);
    return sum + (value > 9 ? value - 9 : value);
  }, 0);
  return sum % 10 === 0;
}

/** Returns the card's type, and whether the number is complete and has a correct check digit. */
export function checkCardNumber(number: string): CardCheck {
  const digits = number.replace(/[\s-]/g, '');
  const type = /^\d+$/.test(digits) ? findCardType(digits) : undefined;
  return {
    type,
    isValid: !!type && cardNetworks[type].lengths.includes(digits.length) && hasCorrectCheckDigit(digits),
  };
}

/**
 * Returns the pattern of the security code. `cardType` may come from `checkCardNumber`, from a form, or from a saved
 * card, where the payment service uses numbers such as "003".
 */
export function getSecurityCodePattern(cardType: unknown) {
  if (!cardType) return /^\d{3}\d?$/;
  return ['american-express', 'AMERICANEXPRESS', 'amex', '003'].includes(String(cardType)) ? /^\d{4}$/ : /^\d{3}$/;
}

/** Converts a card type to its name in the framework's forms, such as "AMERICANEXPRESS". */
const toFrameworkCardType = (type: CardType) => type.replace('-', '').toUpperCase();

/**
 * Returns the card type of a complete number. With `allowPartial`, the first digits are enough, so that a form can show
 * the type while the shopper is typing.
 */
export function determineCardType(number: string, { allowPartial = false } = {}): string | undefined {
  const digits = digitsOnly(number);
  const type = findCardType(digits);
  return type && (allowPartial || cardNetworks[type].lengths.includes(digits.length))
    ? toFrameworkCardType(type)
    : undefined;
}

export type CardDetails = {
  cardType?: string;
  number?: string;
  cvv?: string;
  expiryMonth?: number;
  expiryYear?: number;
};

export function validate({ cardType, number = '', cvv = '', expiryMonth = 0, expiryYear = 0 }: CardDetails) {
  const { type, isValid } = checkCardNumber(number);
  return {
    validCardNumber: isValid && !!type && toFrameworkCardType(type) === cardType,
    validExpiryMonth: expiryMonth >= 1 && expiryMonth <= 12,
    validExpiryYear: expiryYear >= 2000 && expiryYear <= 2099,
    validCvv: getSecurityCodePattern(cardType).test(cvv),
  };
}
