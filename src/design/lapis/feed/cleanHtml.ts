/** Of doubled quotes one stays. An attribute without a value has two that belong there. */
const singleQuotes = (html: string) => html.replace(/=""(?=\s|\/?>)|""/g, (found) => (found === '""' ? '"' : found));

/** Editors' markup as the shops deliver it, with blanks in lists and doubled quotes. */
export const cleanHtml = (html: string, suppressLinks: readonly string[] = []): string =>
  suppressLinks.reduce(suppressLink, singleQuotes(html.replace(/((?:ul|li)>)\s+/gi, '$1')));

function suppressLink(html: string, address: string): string {
  const wanted = address.toLowerCase();
  const opening = [...html.matchAll(/<a\s([^>]*)>/gi)].find(([, attributes = '']) =>
    attributes.toLowerCase().includes(wanted),
  );
  if (!opening) return html;
  const after = html.slice(opening.index + opening[0].length).replace(/<\/a\s*>/i, '');
  return html.slice(0, opening.index) + after;
}
