import { palette } from '@/design/theme';
import { device } from '@/platform/device';

/** Returns the CSS for a font: the phone's own font of that name, or else the font file of the app. */
export function getFontFaceCss(name: string, extension = 'ttf'): string {
  const file = `${device.os === 'android' ? 'file:///android_asset/fonts/' : ''}${name}.${extension}`;
  const format = extension === 'ttf' ? 'truetype' : 'opentype';
  return `@font-face { font-family: ${name}; src: local(${name}), url("${file}") format("${format}"); }`;
}

/** Puts HTML from the shop's editors into a page with the app's styles. */
export const getPromoDetailsHtml = (body: string): string => `<!DOCTYPE html>
<html>
<head>
<meta name="viewport" content="width=device-width, initial-scale=1">
<style type="text/css">
${getFontFaceCss('Interstate-Regular', 'otf')}
${getFontFaceCss('Arial')}
.promo-details { font: 100 1rem/1.5rem Arial, sans-serif; margin: 20px 5%; }
.promo-details > :first-child { font-family: Interstate-Regular, Arial, sans-serif; font-weight: 700; }
hr { border: 0; height: 1px; background-color: ${palette.rulerGrey}; margin: 1.5rem 0; }
</style>
</head>
<body>${body}</body>
</html>`;

/** India's back end puts the HTML into an object. */
type PromotionDetails = string | { markup?: string };

export const joinPromotionDetails = (promotions: { promoDetails?: PromotionDetails }[]): string =>
  promotions
    .flatMap(({ promoDetails }) => promoDetails || [])
    .map((details) => (typeof details === 'string' ? details : (details.markup ?? '')))
    .map((text) => `<div class="promo-details">${text}</div>`)
    .join('<hr>');
