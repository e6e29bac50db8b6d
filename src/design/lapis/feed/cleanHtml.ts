/** Replaces "" with ", except in empty attributes such as alt="". */
const fixDoubledQuotes = (html: string) =>
  html.replace(/=""(?=\s|\/?>)|""/g, (match) => (match === '""' ? '"' : match));

/**
 * Corrects the HTML from the content service, which has spaces in lists and doubled quotes. For each text in
 * `suppressLinks`, the first link whose URL contains it becomes plain text.
 */
export const cleanHtml = (html: string, suppressLinks: readonly string[] = []): string =>
  suppressLinks.reduce(suppressLink, fixDoubledQuotes(html.replace(/((?:ul|li)>)\s+/gi, '$1')));

function suppressLink(html: string, linkText: string): string {
  const urlPart = linkText.toLowerCase();
  const opening = [...html.matchAll(/<a\s([^>]*)>/gi)].find(([, attributes = '']) =>
    attributes.toLowerCase().includes(urlPart),
  );
  if (!opening) return html;
  const after = html.slice(opening.index + opening[0].length).replace(/<\/a\s*>/i, '');
  return html.slice(0, opening.index) + after;
}
