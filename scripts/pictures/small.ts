import { brandMarks } from '../../src/design/resources/drawings/brandMarks.ts';
import { paymentMarks } from '../../src/design/resources/drawings/paymentMarks.ts';
import { signs } from '../../src/design/resources/drawings/signs.ts';
import { tote } from './garments.ts';
import { drawIcon } from './icons.ts';
import { disc, ink, moveAndScale, path, rect, shadow, svg } from './svg.ts';

const box = 44;
const boxed = { box };
const cross = { box, size: 32 };
const large = { size: 64 };

const inked = (xml: string, color: string) => xml.replaceAll('currentColor', color);

/** Draws one step of a progress line. */
const step = (...shapes: string[]) => svg({ width: 24, height: 24 }, ...shapes);

/** Icons and logos, in the sizes in which the screens show them. */
export const small = {
  // Tabs. The tab bar sets their colour.
  crestActive: drawIcon('compass'),
  shopActive: drawIcon('shirt'),
  shopInactive: drawIcon('shirt', { color: ink.textGrey }),
  profileActive: drawIcon('user-round'),
  profileInactive: drawIcon('user-round', { color: ink.textGrey }),
  favoritesActive: drawIcon('heart'),
  cartActive: drawIcon('shopping-bag'),

  // Header and buttons
  backDark: drawIcon('arrow-left', boxed),
  backLight: drawIcon('arrow-left', { box, color: ink.white }),
  closeDark: drawIcon('x', cross),
  closeSmallDark: drawIcon('x', boxed),
  closeRed: drawIcon('x', { box, color: ink.red }),
  settings: drawIcon('settings', boxed),
  add: drawIcon('plus', boxed),
  dash: drawIcon('minus', boxed),
  arrow: drawIcon('chevron-right', boxed),
  arrowButton: drawIcon('arrow-right', boxed),
  cartDark: drawIcon('shopping-bag', boxed),
  cartLight: drawIcon('shopping-bag', { box, color: ink.white }),
  download: drawIcon('download', boxed),
  shareIcon: drawIcon('share', boxed),
  question: drawIcon('circle-question-mark'),
  buyAsGift: drawIcon('gift', boxed),
  favoritesLightEmpty: drawIcon('heart', { size: 28 }),
  favoritesLightFilled: drawIcon('heart', { size: 28, color: ink.red, fill: ink.red }),
  iconCoinsLight: svg({ width: 26, height: 44 }, drawIcon('coins').replace('<svg', '<svg x="1" y="10"')),
  notificationDotActive: inked(signs.dot, ink.red),
  sliderThumb: svg({ width: 24, height: 24 }, disc(12, 12, 9, ink.white, `stroke="${ink.black}" stroke-width="2"`)),
  sliderLine: svg({ width: 300, height: 4 }, rect(0, 1, 300, 2, ink.mediumGrey, 'rx="1"')),
  loading: svg(
    { width: 44, height: 44 },
    disc(22, 22, 17, 'none', `stroke="${ink.rulerGrey}" stroke-width="3.5"`),
    path('M22 5A17 17 0 0 1 39 22', 'none', `stroke="${ink.red}" stroke-width="3.5" stroke-linecap="round"`),
  ),

  // Status
  greenCheck: drawIcon('check', { box, color: ink.darkGreen }),
  iconCheckDark: drawIcon('circle-check', { size: box }),
  orderCheckmark: drawIcon('circle-check', { size: box, color: ink.darkGreen }),
  pendingOrder: drawIcon('clock', { size: box, color: ink.grey }),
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
  location: drawIcon('locate-fixed'),
  locationPinBlack: drawIcon('map-pin', boxed),
  locationPinGray: drawIcon('map-pin', { color: ink.grey }),
  locationRed: drawIcon('map-pin', { box, size: 32, color: ink.white, fill: ink.red }),
  contactUsChat: drawIcon('message-circle-more', large),
  contactUsEmail: drawIcon('mail', large),
  contactUsCall: drawIcon('phone', large),
  contactUsHelp: drawIcon('circle-question-mark', large),

  // Brand and loyalty programme
  vellRed: inked(brandMarks.brand, ink.red),
  vellsUnderline: inked(brandMarks.underline, ink.red),
  largeVellsUnderline: inked(brandMarks.largeUnderline, ink.red),
  iconVellLogoGoldLoop: inked(brandMarks.brandWithLoop, ink.black),

  // Gift wrap
  giftWrapBag: svg({ width: 200, height: 200 }, shadow(moveAndScale(20, 8, 1, tote('#EFEAE0', ink.red)), 6)),

  // Payment
  afterPayFull: paymentMarks.afterpayName,
  afterPayIcon: paymentMarks.afterpay,
  amex: paymentMarks.amex,
  applePay: paymentMarks.applePay,
  bancontact: paymentMarks.bancontact,
  carteBancaire: paymentMarks.carteBancaire,
  creditCard: drawIcon('credit-card'),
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
  bagImage: drawIcon('shopping-bag', { size: 25 }),
  increaseImage: drawIcon('plus'),
  decreaseImage: drawIcon('minus'),
  errorImage: drawIcon('circle-exclamation-point', { size: 20, color: '#d0021b' }),
  heartImage: drawIcon('heart', { size: 30 }),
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
  check: drawIcon('check', { size: 16, color: '#227d74' }),
  payPalWhite: paymentMarks.paypalName.replace(/fill="#\w+"/, `fill="${ink.white}"`),
  search: drawIcon('search'),
  share: drawIcon('share', { size: 23 }),
};
