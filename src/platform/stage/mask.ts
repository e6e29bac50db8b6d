const hidden = '***';

const secretNames = [
  /password|passwd|passcode|pwd|secret/i,
  /(tokens?|token[-_]?value|authorization|cookie|api[-_]?key|nonce)$/i,
  /(cv[cv]2?|cv[-_]?number|security[-_]?code|(card|cc|account)[-_]?number)$/i,
  // "giftCardPin" and "card_pin", not "shopping" or "spin".
  /(^|[-_])pin([-_]?(number|code))?$|P(in|IN)([-_]?([Nn]umber|[Cc]ode))?$/,
];

/** Texts in texts, an address in an address say, are read down to here. What lies deeper is hidden whole. */
const deepest = 5;

function isSecret(name: string): boolean {
  const plain = name.replace(/(?<![[\]])[[\]]+$/, '');
  return secretNames.some((pattern) => pattern.test(plain));
}

/**
 * A copy without passwords, security codes, PINs, card and gift-card numbers, tokens and client secrets, for whatever
 * is recorded, logged or shown. Reads records, lists, errors, and texts that hold JSON, a form or addresses.
 *
 * Any web page can send the app a link of any length, so the patterns here start only where a name or an address does:
 * one that may start at each letter reads the rest of the text as often as there are letters.
 */
export function mask<T>(value: T): T {
  return maskValue(value, 0, new Map()) as T;
}

function maskValue(value: unknown, depth: number, copies: Map<object, object>): unknown {
  if (typeof value === 'string') return maskText(value, depth);
  if (typeof value === 'number') return isCardNumber(String(value)) ? hidden : value;
  if (typeof value !== 'object' || value === null) return value;
  const known = copies.get(value);
  if (known) return known;
  if (Array.isArray(value)) {
    const copy: unknown[] = [];
    copies.set(value, copy);
    for (const [at, item] of value.entries()) {
      // A header or a stored value often comes as its name with the value beside it.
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
  // The message and the stack of an error are not enumerable.
  for (const name of isError ? Object.getOwnPropertyNames(value) : Object.keys(value)) {
    const item = (value as Record<string, unknown>)[name];
    const masked = isSecret(name) ? hide(item) : maskValue(item, depth, copies);
    Object.defineProperty(copy, name, { value: masked, enumerable: true, writable: true, configurable: true });
  }
  return copy;
}

/** Whether there is a value at all stays visible. */
const hide = (value: unknown) =>
  value === undefined || value === null || value === '' || typeof value === 'boolean' ? value : hidden;

function maskText(text: string, depth: number): string {
  if (depth > deepest) return hidden;
  if (/^\s*[[{]/.test(text)) {
    try {
      const data: unknown = JSON.parse(text);
      const masked = JSON.stringify(maskValue(data, depth + 1, new Map()));
      return masked === JSON.stringify(data) ? text : masked;
    } catch {
      // Cut off, or no JSON after all.
    }
  }
  return (
    text
      // In a link for a new password, the app takes everything after "?token=" as the token, "&" and "#" too.
      .replace(/(\/pwreset\?token=)[^\s"']+/gi, `$1${hidden}`)
      .replace(/\b(authorization["']?\s*[:=]\s*["']?(?:(?:basic|bearer)\s+)?|bearer\s+)[^\s"',;&]{4,}/gi, `$1${hidden}`)
      .replace(/"([^"\\\s]+)(\\?"\s*:\s*\\?")((?:[^"\\]|\\[^"])+)/g, (all, name: string, between: string) =>
        isSecret(name) ? `"${name}${between}${hidden}` : all,
      )
      .replace(/(?<![^\s?&;#="'/])([^\s?&;#="'/]+)=([^\s&;#"']+)/g, (_all, name: string, value: string) =>
        isSecret(decode(name)) ? `${name}=${hidden}` : `${name}=${maskInner(value, depth)}`,
      )
      .replace(/(?<=\/)[^\s/?&;#="']*%3D[^\s/?&;#="']*/gi, (segment) => maskInner(segment, depth))
      .replace(/\/[^\s"'<>]+/g, (address) =>
        // A picture for a dense screen, "logo@2x.png", is no e-mail address.
        address.replace(/(?<![^\s/?&=#:])[^\s/?&=#:]+(@|%40)(?!\dx\.)[^\s/?&=#]+/gi, hidden),
      )
      .replace(/\b\d(?:[ -]?\d){13,18}\b/g, (digits) => (isCardNumber(digits.replace(/\D/g, '')) ? hidden : digits))
  );
}

/** An address may hold another one, encoded or as it is. */
function maskInner(text: string, depth: number): string {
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

/** By its first digit, its length and its check digit. */
function isCardNumber(digits: string): boolean {
  if (!/^(3[0689]\d{12}|[2-6]\d{14,18})$/.test(digits)) return false;
  const sum = [...digits].reverse().reduce((total, digit, at) => {
    const worth = Number(digit) * (at % 2 ? 2 : 1);
    return total + (worth > 9 ? worth - 9 : worth);
  }, 0);
  return sum % 10 === 0;
}
