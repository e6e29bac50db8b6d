import { brandMarks } from '../../src/design/resources/drawings/brandMarks.ts';
import { paymentMarks } from '../../src/design/resources/drawings/paymentMarks.ts';
import { signs } from '../../src/design/resources/drawings/signs.ts';
import { tote } from './garments.ts';
import { line } from './lines.ts';
import { at, disc, ink, path, rect, shadow, svg } from './svg.ts';

const box = 44;
const boxed = { box };
const cross = { box, size: 32 };
const large = { size: 64 };

const inked = (xml: string, color: string) => xml.replaceAll('currentColor', color);

/** A step of a progress line: to come, current or done. */
const step = (...shapes: string[]) => svg({ width: 24, height: 24 }, ...shapes);

/** Icons and logos, in the sizes in which the screens show them. */
export const small = {
  // Tabs. The tab bar sets their colour.
  crestActive: line('compass'),
  shopActive: line('shirt'),
  shopInactive: line('shirt', { color: ink.textGrey }),
  profileActive: line('user-round'),
  profileInactive: line('user-round', { color: ink.textGrey }),
  favoritesActive: line('heart'),
  cartActive: line('shopping-bag'),

  // Header and controls
  backDark: line('arrow-left', boxed),
  backLight: line('arrow-left', { box, color: ink.white }),
  closeDark: line('x', cross),
  closeSmallDark: line('x', boxed),
  closeRed: line('x', { box, color: ink.red }),
  settings: line('settings', boxed),
  add: line('plus', boxed),
  dash: line('minus', boxed),
  arrow: line('chevron-right', boxed),
  arrowButton: line('arrow-right', boxed),
  cartDark: line('shopping-bag', boxed),
  cartLight: line('shopping-bag', { box, color: ink.white }),
  download: line('download', boxed),
  shareIcon: line('share', boxed),
  question: line('circle-question-mark'),
  buyAsGift: line('gift', boxed),
  favoritesLightEmpty: line('heart', { size: 28 }),
  favoritesLightFilled: line('heart', { size: 28, color: ink.red, fill: ink.red }),
  iconCoinsLight: svg({ width: 26, height: 44 }, line('coins').replace('<svg', '<svg x="1" y="10"')),
  notificationDotActive: inked(signs.dot, ink.red),
  sliderThumb: svg({ width: 24, height: 24 }, disc(12, 12, 9, ink.white, `stroke="${ink.black}" stroke-width="2"`)),
  sliderLine: svg({ width: 300, height: 4 }, rect(0, 1, 300, 2, ink.mediumGrey, 'rx="1"')),
  loading: svg(
    { width: 44, height: 44 },
    disc(22, 22, 17, 'none', `stroke="${ink.rulerGrey}" stroke-width="3.5"`),
    path('M22 5A17 17 0 0 1 39 22', 'none', `stroke="${ink.red}" stroke-width="3.5" stroke-linecap="round"`),
  ),

  // Status
  greenCheck: line('check', { box, color: ink.darkGreen }),
  iconCheckDark: line('circle-check', { size: box }),
  orderCheckmark: line('circle-check', { size: box, color: ink.darkGreen }),
  pendingOrder: line('clock', { size: box, color: ink.grey }),
  completionStatus: step(
    disc(12, 12, 9, ink.white, `stroke="${ink.black}" stroke-width="2"`),
    disc(12, 12, 4.5, ink.black),
  ),
  completionStatusDone: step(
    disc(12, 12, 10, ink.black),
    path(
      'M7.5 12.3 10.7 15.5 16.7 9.2',
      'none',
      `stroke="${ink.white}" stroke-width="1.8" stroke-linecap="round" stroke-linejoin="round"`,
    ),
  ),
  completionStatusPending: step(disc(12, 12, 9, ink.white, `stroke="${ink.mediumGrey}" stroke-width="2"`)),

  // Stores and contact
  location: line('locate-fixed'),
  locationPinBlack: line('map-pin', boxed),
  locationPinGray: line('map-pin', { color: ink.grey }),
  locationRed: line('map-pin', { box, size: 32, color: ink.white, fill: ink.red }),
  contactUsChat: line('message-circle-more', large),
  contactUsEmail: line('mail', large),
  contactUsCall: line('phone', large),
  contactUsHelp: line('circle-question-mark', large),

  // Brand and loyalty programme
  vellRed: inked(brandMarks.brand, ink.red),
  vellsUnderline: inked(brandMarks.underline, ink.red),
  largeVellsUnderline: inked(brandMarks.largeUnderline, ink.red),
  iconVellLogoGoldLoop: inked(brandMarks.brandWithLoop, ink.black),

  // Gift wrap
  giftWrapBag: svg({ width: 200, height: 200 }, shadow(at(20, 8, 1, tote('#EFEAE0', ink.red)), 6)),

  // Payment
  afterPayFull: paymentMarks.afterpayName,
  afterPayIcon: paymentMarks.afterpay,
  amex: paymentMarks.amex,
  applePay: paymentMarks.applePay,
  bancontact: paymentMarks.bancontact,
  carteBancaire: paymentMarks.carteBancaire,
  creditCard: line('credit-card'),
  dankort: paymentMarks.dankort,
  diners: paymentMarks.diners,
  discover: paymentMarks.discover,
  dotpay: paymentMarks.dotpay,
  eps: paymentMarks.eps,
  gPayCTA: paymentMarks.googlePayLight,
  googlePay: paymentMarks.googlePay,
  gpayDark: paymentMarks.googlePayLight,
  ideal: paymentMarks.ideal,
  jcb: paymentMarks.jcb,
  klarna: paymentMarks.klarna,
  maestro: paymentMarks.maestro,
  masterCard: paymentMarks.masterCard,
  paypal: paymentMarks.paypal,
  paypalLogo: paymentMarks.paypalName,
  rupay: paymentMarks.rupay,
  sofort: paymentMarks.sofort,
  visa: paymentMarks.visa,
};

/** The default pictures of the components in `src/framework`. */
export const framework = {
  bagImage: line('shopping-bag', { size: 25 }),
  increaseImage: line('plus'),
  decreaseImage: line('minus'),
  errorImage: line('circle-exclamation-point', { size: 20, color: '#d0021b' }),
  heartImage: line('heart', { size: 30 }),
  arrow: svg(
    { width: 12, height: 20 },
    path(
      'M2 2 10 10 2 18',
      'none',
      `stroke="${ink.black}" stroke-width="1.8" stroke-linecap="round" stroke-linejoin="round"`,
    ),
  ),
  clear: svg(
    { width: 16, height: 16 },
    path('M2 2 14 14M14 2 2 14', 'none', `stroke="${ink.black}" stroke-width="1.6" stroke-linecap="round"`),
  ),
  check: line('check', { size: 16, color: '#227d74' }),
  payPalWhite: paymentMarks.paypalName.replace(/fill="#\w+"/, `fill="${ink.white}"`),
  search: line('search'),
  share: line('share', { size: 23 }),
};
