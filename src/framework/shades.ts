type Channels = [red: number, green: number, blue: number];

/**
 * Moves a colour towards black or white, by a percentage of the distance. Returns it in the given format: #rrggbb or
 * rgb().
 */
function shade(color: string, target: 0 | 255, amount: number) {
  if (color === 'transparent') return color;
  const move = (channel: number) => channel + Math.round(((target - channel) * amount) / 100);
  if (color.length > 7) {
    const channels = color
      .slice(4)
      .split(',')
      .map((text) => move(Number.parseInt(text, 10)));
    return `rgb(${channels.join(',')})`;
  }
  const number = Number.parseInt(color.slice(1), 16);
  const channels: Channels = [number >> 16, (number >> 8) & 255, number & 255];
  return `#${channels.map((channel) => move(channel).toString(16).padStart(2, '0')).join('')}`;
}

export const darken = (color: string, amount: number) => shade(color, 0, amount);
/** @public For dark colour schemes. */
export const lighten = (color: string, amount: number) => shade(color, 255, amount);
