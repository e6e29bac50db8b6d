/** A text, or a list with one text for each button. */
type TextOrList = string | string[];

/** Fields that marketers add to a message. Their names may end with the number of a block: "ctaURL", "ctaURL2". */
export type MessageExtras = Readonly<Record<string, TextOrList | undefined>>;

export type MessageButton = { title: string; link: string };
export type MessageBlock = { number: number; imageURL?: string; details?: string; buttons: MessageButton[] };

const getSingleText = (value: TextOrList | undefined) => (typeof value === 'string' && value ? value : undefined);

function getButtons(titles: TextOrList | undefined, links: TextOrList | undefined): MessageButton[] {
  if (!titles || !links) return [];
  if (typeof titles === 'string') return typeof links === 'string' ? [{ title: titles, link: links }] : [];
  return titles.flatMap((title, place) =>
    Array.isArray(links) && links[place] ? [{ title, link: links[place] }] : [],
  );
}

/** Returns the blocks of a message, sorted by number. Blocks after the last button are left out. */
export function getMessageBlocks(extras: MessageExtras = {}): MessageBlock[] {
  const names = Object.keys(extras);
  const last = Math.max(0, ...names.map((name) => Number.parseInt(name.split('ctaURL')[1] ?? '', 10) || 0));
  const numbers = names.flatMap((name) => {
    const [, digits] = /^(?:imageURL|messageDetails|ctaURL)(\d*)$/.exec(name) ?? [];
    return digits === undefined ? [] : [Number(digits)];
  });
  return [...new Set([0, ...numbers])]
    .filter((number) => number <= last)
    .sort((a, b) => a - b)
    .map((number) => {
      const suffix = number || '';
      return {
        number,
        imageURL: getSingleText(extras[`imageURL${suffix}`]),
        details: getSingleText(extras[`messageDetails${suffix}`]),
        buttons: getButtons(extras[`ctaTitle${suffix}`], extras[`ctaURL${suffix}`]),
      };
    });
}
