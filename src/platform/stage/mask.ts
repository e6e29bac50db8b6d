const maskedText = '***';

const secretNames = [
  /password|passwd|passcode|pwd|secret/i,
  /(tokens?|token[-_]?value|authorization|cookie|api[-_]?key|nonce)$/i,
  /(cv[cv]2?|cv[-_]?number|security[-_]?code|(card|cc|account)[-_]?number)$/i,
  // Matches "giftCardPin" and "card_pin", but not "shopping" or "spin".
  /(^|[-_])pin([-_]?(number|code))?$|P(in|IN)([-_]?([Nn]umber|[Cc]ode))?$/,
];

/**
 * A text can contain another text, such as a link in the parameters of a link. If texts are nested deeper than this,
 * the inner text is hidden as a whole.
 */
const maxDepth = 5;

function isSecret(name: string): boolean {
  const plain = name.replace(/(?<![[\]])[[\]]+$/, '');
  return secretNames.some((pattern) => pattern.test(plain));
}

/**
 * Returns a copy without passwords, security codes, PINs, card and gift-card numbers, tokens and client secrets. Use it
 * for everything that is recorded, logged or shown. It also masks texts that contain JSON, form data or links. Web
 * pages can send the app very long links. So every pattern must match only from the start of a name or a link: a
 * pattern that is tried from each letter would block the app.
 */
export function mask<T>(value: T): T {
  return maskValue(value, 0, new Map()) as T;
}

function maskValue(value: unknown, depth: number, copies: Map<object, object>): unknown {
  if (typeof value === 'string') return maskText(value, depth);
  if (typeof value === 'number') return isCardNumber(String(value)) ? maskedText : value;
  if (typeof value !== 'object' || value === null) return value;
  const existingCopy = copies.get(value);
  if (existingCopy) return existingCopy;
  if (Array.isArray(value)) {
    const copy: unknown[] = [];
    copies.set(value, copy);
    for (const [at, item] of value.entries()) {
      // A name is often followed by its value as the next item, for example in headers. So the previous item decides
      // whether this one is hidden.
      const name = value[at - 1];
      copy.push(typeof name === 'string' && isSecret(name) ? hide(item) : maskValue(item, depth, copies));
    }
    return copy;
  }
  const kind = Object.getPrototypeOf(value);
  const isError = value instanceof Error;
  if (kind !== Object.prototype && kind !== null && !isError) return value;
  const copy = Object.create(kind);
  copies.set(value, copy);
  // For an error, `Object.keys` would leave out the message and the stack.
  for (const name of isError ? Object.getOwnPropertyNames(value) : Object.keys(value)) {
    const item = (value as Record<string, unknown>)[name];
    const masked = isSecret(name) ? hide(item) : maskValue(item, depth, copies);
    Object.defineProperty(copy, name, { value: masked, enumerable: true, writable: true, configurable: true });
  }
  return copy;
}

/** Hides a secret. Empty values and booleans stay visible, so that developers can see whether there was a secret. */
const hide = (value: unknown) =>
  value === undefined || value === null || value === '' || typeof value === 'boolean' ? value : maskedText;

function maskText(text: string, depth: number): string {
  if (depth > maxDepth) return maskedText;
  if (/^\s*[[{]/.test(text)) {
    try {
      const data: unknown = JSON.parse(text);
      const masked = JSON.stringify(maskValue(data, depth + 1, new Map()));
      return masked === JSON.stringify(data) ? text : masked;
    } catch {
      // The text was cut off or is not JSON. The patterns below mask it.
    }
  }
  return (
    text
      // In a link to reset the password, everything after "?token=" is the token, even "&" and "#".
      .replace(/(\/pwreset\?token=)[^\s"']+/gi, `$1${maskedText}`)
      .replace(
        /\b(authorization["']?\s*[:=]\s*["']?(?:(?:basic|bearer)\s+)?|bearer\s+)[^\s"',;&]{4,}/gi,
        `$1${maskedText}`,
      )
      .replace(/"([^"\\\s]+)(\\?"\s*:\s*\\?")((?:[^"\\]|\\[^"])+)/g, (all, name: string, between: string) =>
        isSecret(name) ? `"${name}${between}${maskedText}` : all,
      )
      .replace(/(?<![^\s?&;#="'/])([^\s?&;#="'/]+)=([^\s&;#"']+)/g, (_all, name: string, value: string) =>
        isSecret(decode(name)) ? `${name}=${maskedText}` : `${name}=${maskLinkPart(value, depth)}`,
      )
      .replace(/(?<=\/)[^\s/?&;#="']*%3D[^\s/?&;#="']*/gi, (segment) => maskLinkPart(segment, depth))
      .replace(/\/[^\s"'<>]+/g, (address) =>
        // "logo@2x.png" is an image for high-resolution screens and not an e-mail address.
        address.replace(/(?<![^\s/?&=#:])[^\s/?&=#:]+(@|%40)(?!\dx\.)[^\s/?&=#]+/gi, maskedText),
      )
      .replace(/\b\d(?:[ -]?\d){13,18}\b/g, (digits) => (isCardNumber(digits.replace(/\D/g, '')) ? maskedText : digits))
  );
}

/** Masks a part of a link. The part can contain another link, encoded or not. */
function maskLinkPart(text: string, depth: number): string {
  const plain = decode(text);
  if (plain === text) return text.includes('=') ? maskText(text, depth + 1) : text;
  const masked = maskText(plain, depth + 1);
  return masked === plain ? text : encodeURIComponent(masked);
}

function decode(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}

/** Returns true if the first digit, the length and the check digit are those of a card number. */
function isCardNumber(digits: string): boolean {
  if (!/^(3[0689]\d{12}|[2-6]\d{14,18})$/.test(digits)) return false;
  const sum = [...digits].reverse().reduce((total, digit, at) => {
    const worth = Number(digit) * (at % 2 ? 2 : 1);
    return total + (worth > 9 ? worth - 9 : worth);
  }, 0);
  return sum % 10 === 0;
}
