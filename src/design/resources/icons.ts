import AlarmClock from 'lucide-react-native/icons/alarm-clock';
import ArrowRight from 'lucide-react-native/icons/arrow-right';
import Barcode from 'lucide-react-native/icons/barcode';
import CalendarClock from 'lucide-react-native/icons/calendar-clock';
import Car from 'lucide-react-native/icons/car';
import Check from 'lucide-react-native/icons/check';
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import Circle from 'lucide-react-native/icons/circle';
import CircleCheck from 'lucide-react-native/icons/circle-check';
import CircleQuestionMark from 'lucide-react-native/icons/circle-question-mark';
import CircleStar from 'lucide-react-native/icons/circle-star';
import CoinStack from 'lucide-react-native/icons/coins';
import CreditCard from 'lucide-react-native/icons/credit-card';
import Eye from 'lucide-react-native/icons/eye';
import EyeOff from 'lucide-react-native/icons/eye-off';
import Gift from 'lucide-react-native/icons/gift';
import Heart from 'lucide-react-native/icons/heart';
import IdCard from 'lucide-react-native/icons/id-card';
import Info from 'lucide-react-native/icons/info';
import LocateFixed from 'lucide-react-native/icons/locate-fixed';
import Mail from 'lucide-react-native/icons/mail';
import MapPin from 'lucide-react-native/icons/map-pin';
import MessageCircleMore from 'lucide-react-native/icons/message-circle-more';
import Minus from 'lucide-react-native/icons/minus';
import PackageReturned from 'lucide-react-native/icons/package-arrow-bend-up-left';
import PackageCheck from 'lucide-react-native/icons/package-check';
import Pause from 'lucide-react-native/icons/pause';
import Phone from 'lucide-react-native/icons/phone';
import Play from 'lucide-react-native/icons/play';
import Plus from 'lucide-react-native/icons/plus';
import ReceiptText from 'lucide-react-native/icons/receipt-text';
import Ruler from 'lucide-react-native/icons/ruler';
import ScanBarcode from 'lucide-react-native/icons/scan-barcode';
import Search from 'lucide-react-native/icons/search';
import Settings from 'lucide-react-native/icons/settings';
import Share from 'lucide-react-native/icons/share';
import ShoppingBag from 'lucide-react-native/icons/shopping-bag';
import Sliders from 'lucide-react-native/icons/sliders-horizontal';
import Square from 'lucide-react-native/icons/square';
import SquareCheck from 'lucide-react-native/icons/square-check';
import Store from 'lucide-react-native/icons/store';
import VolumeOn from 'lucide-react-native/icons/volume-2';
import VolumeOff from 'lucide-react-native/icons/volume-x';
import Wallet from 'lucide-react-native/icons/wallet';
import Cross from 'lucide-react-native/icons/x';
import { trKeys } from '@/i18n';
import { palette } from '../theme';
import { type Drawing, line, mark } from './drawing';
import { brandMarks } from './drawings/brandMarks';
import { flags } from './drawings/flags';
import { paymentMarks } from './drawings/paymentMarks';
import { signs } from './drawings/signs';
import { stars } from './drawings/stars';
import { Favorites } from './Favorites';
import { svgWrapper } from './svgWrapper';

const { black, blue, darkGreen, grey, red, white } = palette;
/** The colour of the loyalty programme, dark enough to be legible on white. */
const gold = '#8F6A1E';

const boxed = { boxed: true };
const cross = { boxed: true, size: 32 };
/** Larger than the icons for unselected choices, because white lines make a filled shape look smaller. */
const choice = { boxed: true, size: 28, fill: black, color: white };

const markAll = <Name extends string>(all: Record<Name, string>) =>
  Object.fromEntries(Object.entries<string>(all).map(([name, xml]) => [name, mark(xml)])) as Record<Name, Drawing>;

const drawings = {
  // Brand and loyalty programme
  VellRed: mark(brandMarks.brand, red),
  VellsUnderline: mark(brandMarks.underline, red),
  LargeVellsUnderline: mark(brandMarks.largeUnderline, red),
  GoldLoop: mark(brandMarks.loop, gold),
  GoldLoopVertical: mark(brandMarks.loopAboveName, gold),
  GoldLoopHorizontal: mark(brandMarks.loopBesideName, gold),
  GoldLoopVerticalWhite: mark(brandMarks.loopAboveName, white),
  VellsGoldLoopLogo: mark(brandMarks.brandWithLoop),

  // Benefits and profile
  Coin: line(() => CircleStar),
  Coins: line(() => CoinStack),
  GiftCard: line(() => Gift),
  EarlyAccess: line(() => AlarmClock),
  EasyReturn: line(() => PackageReturned),
  WalletAllday: line(() => IdCard),
  WalletDark: line(() => Wallet),
  OrderHistoryIcon: line(() => ReceiptText),
  NotificationDotActive: mark(signs.dot, red),

  // Header
  Close: line(() => Cross, cross),
  CloseDark: line(() => Cross, cross),
  CloseLight: line(() => Cross, { ...cross, color: white }),
  CloseSmallDark: line(() => Cross, boxed),
  Collapse: line(() => ChevronDown, boxed),
  SettingsDark: line(() => Settings, boxed),
  Scanner: line(() => ScanBarcode),
  Search: line(() => Search),
  SearchDark: line(() => Search, boxed),
  SearchLight: line(() => Search, { ...boxed, color: white }),
  CartActive: line(() => ShoppingBag, { ...boxed, color: red }),
  CartDark: line(() => ShoppingBag, boxed),
  CartLight: line(() => ShoppingBag, { ...boxed, color: white }),
  IconCoinsLight: line(() => CoinStack, { color: '#E8C468' }),

  // Controls
  Arrow: line(() => ChevronRight, boxed),
  BottomArrow: line(() => ChevronDown, boxed),
  ArrowButton: line(() => ArrowRight, boxed),
  SubmitArrow: line(() => ArrowRight, boxed),
  Add: line(() => Plus, boxed),
  Dash: line(() => Minus, boxed),
  SelectedCircle: line(() => CircleCheck, choice),
  UnselectedCircle: line(() => Circle, boxed),
  SelectedSquare: line(() => SquareCheck, choice),
  UnselectedSquare: line(() => Square, boxed),
  ShowPassword: line(() => Eye, boxed),
  HidePassword: line(() => EyeOff, boxed),

  // Status
  CheckmarkIcon: line(() => Check),
  EllipseIcon: mark(signs.bullet),
  GreenCheck: line(() => Check, { ...boxed, color: darkGreen }),
  CloseRed: line(() => Cross, { ...boxed, color: red }),
  IconSuccess: line(() => Check, { color: darkGreen }),
  IconCloseRed: line(() => Cross, { color: red }),
  IconCheckDark: line(() => CircleCheck, { size: 44 }),
  IconCheckDarkGreen: line(() => CircleCheck, { size: 44, color: darkGreen }),
  InfoIcon: line(() => Info),
  Question: line(() => CircleQuestionMark),

  // Payment
  Visa: mark(paymentMarks.visa),
  Amex: mark(paymentMarks.amex),
  MasterCard: mark(paymentMarks.masterCard),
  Discover: mark(paymentMarks.discover),
  Maestro: mark(paymentMarks.maestro),
  Diners: mark(paymentMarks.diners),
  Bancontact: mark(paymentMarks.bancontact),
  Dankort: mark(paymentMarks.dankort),
  CarteBancaire: mark(paymentMarks.carteBancaire),
  Klarna: mark(paymentMarks.klarna),
  GooglePay: mark(paymentMarks.googlePay),
  GPayCTA: mark(paymentMarks.googlePayLight),
  ApplePayLogo: mark(paymentMarks.applePayName, blue),
  ApplePayLogoLight: mark(paymentMarks.applePayName, white),
  Venmo: mark(paymentMarks.venmo),
  VenmoFull: mark(paymentMarks.venmoName),
  PaypalLogo: mark(paymentMarks.paypalName),
  AfterPayBlackBG: mark(paymentMarks.afterpay),
  CreditCard: line(() => CreditCard),
  Gift: line(() => Gift),
  BuyAsGift: line(() => Gift, boxed),

  // Product and reviews
  Favorites,
  FavoritesLightEmpty: line(() => Heart),
  FavoritesLightFilled: line(() => Heart, { color: red, fill: red }),
  ShareIcon: line(() => Share),
  SizeGuideIcon: line(() => Ruler),
  EmptyStar: mark(stars.empty),
  FilledStar: mark(stars.filled),
  OneStars: mark(stars.one),
  TwoStars: mark(stars.two),
  ThreeStars: mark(stars.three),
  FourStars: mark(stars.four),
  FiveStars: mark(stars.five),
  SortFilterActive: line(() => Sliders, { color: red }),
  SortFilterInactive: line(() => Sliders),
  VellsPlayIconLightGrey: mark(signs.play, palette.mediumGrey),
  VellsPlayIconDarkGrey: mark(signs.play, palette.indicatorActiveGray),

  // Video
  Play: line(() => Play, { color: white, fill: white }),
  Pause: line(() => Pause, { color: white, fill: white }),
  VolumeOn: line(() => VolumeOn, { color: white }),
  VolumeOff: line(() => VolumeOff, { color: white }),

  // Stores
  BarcodeIcon: line(() => Barcode),
  BarcodeScanner: line(() => ScanBarcode, { size: 64 }),
  InStore: line(() => Store),
  InStoreLarge: line(() => Store, { size: 44 }),
  StoreIcon: line(() => Store),
  ShopByAppointment: line(() => CalendarClock),
  CurbSide: line(() => Car),
  Location: line(() => LocateFixed),
  LocationRed: line(() => MapPin, { ...boxed, size: 32, color: white, fill: red }),
  LocationPinBlack: line(() => MapPin, boxed),
  LocationPinGray: line(() => MapPin, { color: grey }),

  // Returns and contact
  HappyReturnsLogo: line(() => PackageCheck),
  ContactUsChat: line(() => MessageCircleMore, { size: 44 }),
  ContactUsEmail: line(() => Mail, { size: 44 }),
  ContactUsCall: line(() => Phone, { size: 44 }),

  ...markAll(flags),
} satisfies Record<string, Drawing>;

export type IconName = keyof typeof drawings;

/** The app's icons by name, each with a label for screen readers. */
export const SvgRes = Object.fromEntries(
  Object.entries(drawings).map(([name, drawing]) => [name, svgWrapper(drawing, trKeys.SvgRes[name as IconName])]),
) as Record<IconName, Drawing>;
