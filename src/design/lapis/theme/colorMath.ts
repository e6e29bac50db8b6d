type Channels = [red: number, green: number, blue: number];

const keywordPattern = /^(transparent|currentcolor|inherit|initial|unset|revert)$/i;
const hexPattern = /^#([\da-f]{3,4}|[\da-f]{6}|[\da-f]{8})$/i;
const channelPattern = String.raw`\s*[+-]?(\d+\.?\d*|\.\d+)(%|deg|rad|turn)?\s*`;
const createColorPattern = (name: string) =>
  new RegExp(`^${name}a?\\(${channelPattern}([ ,]${channelPattern}){2}([,/]${channelPattern})?\\)$`, 'i');
const rgbPattern = createColorPattern('rgb');
const hslPattern = createColorPattern('hsl');

/** Accepts hex, rgb and hsl colours, but not names such as "red". */
export const isValidColor = (text?: string) =>
  text !== undefined && [rgbPattern, keywordPattern, hexPattern, hslPattern].some((form) => form.test(text));

const clamp = (value: number) => Math.min(Math.max(value, 0), 1);

export function getRgbChannels(color: string): Channels {
  if (!color.startsWith('#')) {
    const [a = 0, b = 0, c = 0] = color.match(/[\d.]+/g)?.map(Number) ?? [];
    return hslPattern.test(color) ? convertHslToRgb(a, b / 100, c / 100) : [a, b, c];
  }
  const digits = color.length < 6 ? color.replace(/[^#]/g, '$&$&') : color;
  return [1, 3, 5].map((at) => Number.parseInt(digits.slice(at, at + 2), 16)) as Channels;
}

function convertHslToRgb(hue: number, saturation: number, lightness: number): Channels {
  const reach = saturation * Math.min(lightness, 1 - lightness);
  return [0, 8, 4].map((turn) => {
    const place = (turn + hue / 30) % 12;
    return Math.round(255 * (lightness - reach * Math.max(-1, Math.min(place - 3, 9 - place, 1))));
  }) as Channels;
}

export const multiplyChannel = (a: number, b: number) => a * b;
export const screenChannel = (a: number, b: number) => a + b - a * b;

/**
 * Returns a function that blends two opaque colours. `blendChannel` calculates each of the red, green and blue values.
 */
export const blend = (blendChannel: typeof multiplyChannel) => (surface: string, overlay: string) => {
  const over = getRgbChannels(overlay);
  const mixed = getRgbChannels(surface).map((value, at) =>
    Math.round(blendChannel(value / 255, (over[at] ?? 0) / 255) * 255),
  );
  return `rgb(${mixed.join(', ')})`;
};

export const multiply = blend(multiplyChannel);
export const screen = blend(screenChannel);

export function withOpacity(color: string, opacity: number) {
  const alpha = clamp(opacity);
  const channels = getRgbChannels(color).join(', ');
  return alpha === 1 ? `rgb(${channels})` : `rgba(${channels}, ${alpha})`;
}

/** Reduces the lightness of a colour by a share between 0 and 1. */
export function darken(color: string, share: number) {
  const [red, green, blue] = getRgbChannels(color).map((value) => value / 255) as Channels;
  const [most, least] = [Math.max(red, green, blue), Math.min(red, green, blue)];
  const [spread, lightness] = [most - least, (most + least) / 2];
  const turn =
    spread === 0
      ? 0
      : most === red
        ? (green - blue) / spread
        : most === green
          ? (blue - red) / spread + 2
          : (red - green) / spread + 4;
  const saturation = spread === 0 ? 0 : spread / (1 - Math.abs(2 * lightness - 1));
  const percent = (value: number) => `${Number((value * 100).toFixed(1))}%`;
  const hue = Number((((turn + 6) % 6) * 60).toFixed(1));
  return `hsl(${hue}, ${percent(saturation)}, ${percent(lightness * (1 - share))})`;
}
