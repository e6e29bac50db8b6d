import { brandMarks } from '../../src/design/resources/drawings/brandMarks.ts';
import { paymentMarks } from '../../src/design/resources/drawings/paymentMarks.ts';
import { signs } from '../../src/design/resources/drawings/signs.ts';
import { drawTote } from './garments.ts';
import { drawIcon } from './icons.ts';
import { addShadow, disc, moveAndScale, path, pictureColors, rect, svg } from './svg.ts';

const boxSize = 44;
const boxedStyle = { box: boxSize };
const crossStyle = { box: boxSize, size: 32 };
const largeStyle = { size: 64 };

const setColor = (xml: string, color: string) => xml.replaceAll('currentColor', color);

/** Draws one step of a progress line. */
const createProgressStep = (...shapes: string[]) => svg({ width: 24, height: 24 }, ...shapes);

/** Icons and logos, in the sizes in which the screens show them. */
export const smallPictures = {
  // Icons of the tabs. The tab bar sets their colour.
  crestActive: drawIcon('compass'),
  shopActive: drawIcon('shirt'),
  shopInactive: drawIcon('shirt', { color: pictureColors.textGrey }),
  profileActive: drawIcon('user-round'),
  profileInactive: drawIcon('user-round', { color: pictureColors.textGrey }),
  favoritesActive: drawIcon('heart'),
  cartActive: drawIcon('shopping-bag'),

  // Header and buttons
  backDark: drawIcon('arrow-left', boxedStyle),
  backLight: drawIcon('arrow-left', { box: boxSize, color: pictureColors.white }),
  closeDark: drawIcon('x', crossStyle),
  closeSmallDark: drawIcon('x', boxedStyle),
  closeRed: drawIcon('x', { box: boxSize, color: pictureColors.red }),
  settings: drawIcon('settings', boxedStyle),
  add: drawIcon('plus', boxedStyle),
  dash: drawIcon('minus', boxedStyle),
  arrow: drawIcon('chevron-right', boxedStyle),
  arrowButton: drawIcon('arrow-right', boxedStyle),
  cartDark: drawIcon('shopping-bag', boxedStyle),
  cartLight: drawIcon('shopping-bag', { box: boxSize, color: pictureColors.white }),
  download: drawIcon('download', boxedStyle),
  shareIcon: drawIcon('share', boxedStyle),
  question: drawIcon('circle-question-mark'),
  buyAsGift: drawIcon('gift', boxedStyle),
  favoritesLightEmpty: drawIcon('heart', { size: 28 }),
  favoritesLightFilled: drawIcon('heart', { size: 28, color: pictureColors.red, fill: pictureColors.red }),
  iconCoinsLight: svg({ width: 26, height: 44 }, drawIcon('coins').replace('<svg', '<svg x="1" y="10"')),
  notificationDotActive: setColor(signs.dot, pictureColors.red),
  sliderThumb: svg(
    { width: 24, height: 24 },
    disc(12, 12, 9, pictureColors.white, `stroke="${pictureColors.black}" stroke-width="2"`),
  ),
  sliderLine: svg({ width: 300, height: 4 }, rect(0, 1, 300, 2, pictureColors.mediumGrey, 'rx="1"')),
  loading: svg(
    { width: 44, height: 44 },
    disc(22, 22, 17, 'none', `stroke="${pictureColors.rulerGrey}" stroke-width="3.5"`),
    path('M22 5A17 17 0 0 1 39 22', 'none', `stroke="${pictureColors.red}" stroke-width="3.5" stroke-linecap="round"`),
  ),

  // Status
  greenCheck: drawIcon('check', { box: boxSize, color: pictureColors.darkGreen }),
  iconCheckDark: drawIcon('circle-check', { size: boxSize }),
  orderCheckmark: drawIcon('circle-check', { size: boxSize, color: pictureColors.darkGreen }),
  pendingOrder: drawIcon('clock', { size: boxSize, color: pictureColors.grey }),
  completionStatus: createProgressStep(
    disc(12, 12, 9, pictureColors.white, `stroke="${pictureColors.black}" stroke-width="2"`),
    disc(12, 12, 4.5, pictureColors.black),
  ),
  completionStatusDone: createProgressStep(
    disc(12, 12, 10, pictureColors.black),
    path(
      'M7.5 12.3 10.7 15.5 16.7 9.2',
      'none',
      `stroke="${pictureColors.white}" stroke-width="1.8" stroke-linecap="round" stroke-linejoin="round"`,
    ),
  ),
  completionStatusPending: createProgressStep(
    disc(12, 12, 9, pictureColors.white, `stroke="${pictureColors.mediumGrey}" stroke-width="2"`),
  ),

  // Stores and contact
  location: drawIcon('locate-fixed'),
  locationPinBlack: drawIcon('map-pin', boxedStyle),
  locationPinGray: drawIcon('map-pin', { color: pictureColors.grey }),
  locationRed: drawIcon('map-pin', { box: boxSize, size: 32, color: pictureColors.white, fill: pictureColors.red }),
  contactUsChat: drawIcon('message-circle-more', largeStyle),
  contactUsEmail: drawIcon('mail', largeStyle),
  contactUsCall: drawIcon('phone', largeStyle),
  contactUsHelp: drawIcon('circle-question-mark', largeStyle),

  // Brand and loyalty programme
  vellRed: setColor(brandMarks.brand, pictureColors.red),
  vellsUnderline: setColor(brandMarks.underline, pictureColors.red),
  largeVellsUnderline: setColor(brandMarks.largeUnderline, pictureColors.red),
  iconVellLogoGoldLoop: setColor(brandMarks.brandWithLoop, pictureColors.black),

  // Gift wrap
  giftWrapBag: svg(
    { width: 200, height: 200 },
    addShadow(moveAndScale(20, 8, 1, drawTote('#EFEAE0', pictureColors.red)), 6),
  ),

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
export const frameworkPictures = {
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
      `stroke="${pictureColors.black}" stroke-width="1.8" stroke-linecap="round" stroke-linejoin="round"`,
    ),
  ),
  clear: svg(
    { width: 16, height: 16 },
    path('M2 2 14 14M14 2 2 14', 'none', `stroke="${pictureColors.black}" stroke-width="1.6" stroke-linecap="round"`),
  ),
  check: drawIcon('check', { size: 16, color: '#227d74' }),
  payPalWhite: paymentMarks.paypalName.replace(/fill="#\w+"/, `fill="${pictureColors.white}"`),
  search: drawIcon('search'),
  share: drawIcon('share', { size: 23 }),
};
