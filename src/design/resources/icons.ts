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
import { createLineIcon, createSvgIcon, type Drawing } from './drawing';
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

const boxedIconLook = { boxed: true };
const closeIconLook = { boxed: true, size: 32 };
/** Larger than the icons for unselected choices, because white lines make a filled shape look smaller. */
const selectedIconLook = { boxed: true, size: 28, fill: black, color: white };

const createSvgIcons = <Name extends string>(all: Record<Name, string>) =>
  Object.fromEntries(Object.entries<string>(all).map(([name, xml]) => [name, createSvgIcon(xml)])) as Record<
    Name,
    Drawing
  >;

const drawings = {
  // Brand and loyalty programme
  VellRed: createSvgIcon(brandMarks.brand, red),
  VellsUnderline: createSvgIcon(brandMarks.underline, red),
  LargeVellsUnderline: createSvgIcon(brandMarks.largeUnderline, red),
  GoldLoop: createSvgIcon(brandMarks.loop, gold),
  GoldLoopVertical: createSvgIcon(brandMarks.loopAboveName, gold),
  GoldLoopHorizontal: createSvgIcon(brandMarks.loopBesideName, gold),
  GoldLoopVerticalWhite: createSvgIcon(brandMarks.loopAboveName, white),
  VellsGoldLoopLogo: createSvgIcon(brandMarks.brandWithLoop),

  // Benefits and profile
  Coin: createLineIcon(() => CircleStar),
  Coins: createLineIcon(() => CoinStack),
  GiftCard: createLineIcon(() => Gift),
  EarlyAccess: createLineIcon(() => AlarmClock),
  EasyReturn: createLineIcon(() => PackageReturned),
  WalletAllday: createLineIcon(() => IdCard),
  WalletDark: createLineIcon(() => Wallet),
  OrderHistoryIcon: createLineIcon(() => ReceiptText),
  NotificationDotActive: createSvgIcon(signs.dot, red),

  // Header
  Close: createLineIcon(() => Cross, closeIconLook),
  CloseDark: createLineIcon(() => Cross, closeIconLook),
  CloseLight: createLineIcon(() => Cross, { ...closeIconLook, color: white }),
  CloseSmallDark: createLineIcon(() => Cross, boxedIconLook),
  Collapse: createLineIcon(() => ChevronDown, boxedIconLook),
  SettingsDark: createLineIcon(() => Settings, boxedIconLook),
  Scanner: createLineIcon(() => ScanBarcode),
  Search: createLineIcon(() => Search),
  SearchDark: createLineIcon(() => Search, boxedIconLook),
  SearchLight: createLineIcon(() => Search, { ...boxedIconLook, color: white }),
  CartActive: createLineIcon(() => ShoppingBag, { ...boxedIconLook, color: red }),
  CartDark: createLineIcon(() => ShoppingBag, boxedIconLook),
  CartLight: createLineIcon(() => ShoppingBag, { ...boxedIconLook, color: white }),
  IconCoinsLight: createLineIcon(() => CoinStack, { color: '#E8C468' }),

  // Controls
  Arrow: createLineIcon(() => ChevronRight, boxedIconLook),
  BottomArrow: createLineIcon(() => ChevronDown, boxedIconLook),
  ArrowButton: createLineIcon(() => ArrowRight, boxedIconLook),
  SubmitArrow: createLineIcon(() => ArrowRight, boxedIconLook),
  Add: createLineIcon(() => Plus, boxedIconLook),
  Dash: createLineIcon(() => Minus, boxedIconLook),
  SelectedCircle: createLineIcon(() => CircleCheck, selectedIconLook),
  UnselectedCircle: createLineIcon(() => Circle, boxedIconLook),
  SelectedSquare: createLineIcon(() => SquareCheck, selectedIconLook),
  UnselectedSquare: createLineIcon(() => Square, boxedIconLook),
  ShowPassword: createLineIcon(() => Eye, boxedIconLook),
  HidePassword: createLineIcon(() => EyeOff, boxedIconLook),

  // Status
  CheckmarkIcon: createLineIcon(() => Check),
  EllipseIcon: createSvgIcon(signs.bullet),
  GreenCheck: createLineIcon(() => Check, { ...boxedIconLook, color: darkGreen }),
  CloseRed: createLineIcon(() => Cross, { ...boxedIconLook, color: red }),
  IconSuccess: createLineIcon(() => Check, { color: darkGreen }),
  IconCloseRed: createLineIcon(() => Cross, { color: red }),
  IconCheckDark: createLineIcon(() => CircleCheck, { size: 44 }),
  IconCheckDarkGreen: createLineIcon(() => CircleCheck, { size: 44, color: darkGreen }),
  InfoIcon: createLineIcon(() => Info),
  Question: createLineIcon(() => CircleQuestionMark),

  // Payment
  Visa: createSvgIcon(paymentMarks.visa),
  Amex: createSvgIcon(paymentMarks.amex),
  MasterCard: createSvgIcon(paymentMarks.masterCard),
  Discover: createSvgIcon(paymentMarks.discover),
  Maestro: createSvgIcon(paymentMarks.maestro),
  Diners: createSvgIcon(paymentMarks.diners),
  Bancontact: createSvgIcon(paymentMarks.bancontact),
  Dankort: createSvgIcon(paymentMarks.dankort),
  CarteBancaire: createSvgIcon(paymentMarks.carteBancaire),
  Klarna: createSvgIcon(paymentMarks.klarna),
  GooglePay: createSvgIcon(paymentMarks.googlePay),
  GPayCTA: createSvgIcon(paymentMarks.googlePayLight),
  ApplePayLogo: createSvgIcon(paymentMarks.applePayName, blue),
  ApplePayLogoLight: createSvgIcon(paymentMarks.applePayName, white),
  Venmo: createSvgIcon(paymentMarks.venmo),
  VenmoFull: createSvgIcon(paymentMarks.venmoName),
  PaypalLogo: createSvgIcon(paymentMarks.paypalName),
  AfterPayBlackBG: createSvgIcon(paymentMarks.afterpay),
  CreditCard: createLineIcon(() => CreditCard),
  Gift: createLineIcon(() => Gift),
  BuyAsGift: createLineIcon(() => Gift, boxedIconLook),

  // Product and reviews
  Favorites,
  FavoritesLightEmpty: createLineIcon(() => Heart),
  FavoritesLightFilled: createLineIcon(() => Heart, { color: red, fill: red }),
  ShareIcon: createLineIcon(() => Share),
  SizeGuideIcon: createLineIcon(() => Ruler),
  EmptyStar: createSvgIcon(stars.empty),
  FilledStar: createSvgIcon(stars.filled),
  OneStars: createSvgIcon(stars.one),
  TwoStars: createSvgIcon(stars.two),
  ThreeStars: createSvgIcon(stars.three),
  FourStars: createSvgIcon(stars.four),
  FiveStars: createSvgIcon(stars.five),
  SortFilterActive: createLineIcon(() => Sliders, { color: red }),
  SortFilterInactive: createLineIcon(() => Sliders),
  VellsPlayIconLightGrey: createSvgIcon(signs.play, palette.accessibleGrey),
  VellsPlayIconDarkGrey: createSvgIcon(signs.play, palette.indicatorActiveGray),

  // Video
  Play: createLineIcon(() => Play, { color: white, fill: white }),
  Pause: createLineIcon(() => Pause, { color: white, fill: white }),
  VolumeOn: createLineIcon(() => VolumeOn, { color: white }),
  VolumeOff: createLineIcon(() => VolumeOff, { color: white }),

  // Stores
  BarcodeIcon: createLineIcon(() => Barcode),
  BarcodeScanner: createLineIcon(() => ScanBarcode, { size: 64 }),
  InStore: createLineIcon(() => Store),
  InStoreLarge: createLineIcon(() => Store, { size: 44 }),
  StoreIcon: createLineIcon(() => Store),
  ShopByAppointment: createLineIcon(() => CalendarClock),
  CurbSide: createLineIcon(() => Car),
  Location: createLineIcon(() => LocateFixed),
  LocationRed: createLineIcon(() => MapPin, { ...boxedIconLook, size: 32, color: white, fill: red }),
  LocationPinBlack: createLineIcon(() => MapPin, boxedIconLook),
  LocationPinGray: createLineIcon(() => MapPin, { color: grey }),

  // Returns and contact
  HappyReturnsLogo: createLineIcon(() => PackageCheck),
  ContactUsChat: createLineIcon(() => MessageCircleMore, { size: 44 }),
  ContactUsEmail: createLineIcon(() => Mail, { size: 44 }),
  ContactUsCall: createLineIcon(() => Phone, { size: 44 }),

  ...createSvgIcons(flags),
} satisfies Record<string, Drawing>;

export type IconName = keyof typeof drawings;

/** The app's icons by name, each with a label for screen readers. */
export const SvgRes = Object.fromEntries(
  Object.entries(drawings).map(([name, drawing]) => [name, svgWrapper(drawing, trKeys.SvgRes[name as IconName])]),
) as Record<IconName, Drawing>;
