import { palette, typography } from '@/design/theme';
import { device } from '@/platform/device';
import { StyleSheet } from '@/platform/ui';

const getTopInset = () => (device.os === 'ios' ? device.topInset : 42);

/** Height of a header that lies over its screen, including the phone's status bar. */
export const headerHeight = () => 52 + getTopInset();
/** Height of the standard header, including the phone's status bar. */
export const standardHeaderHeight = () => headerHeight() + 7;

const titleStyle = {
  ...typography.header4,
  textAlign: 'center',
  textTransform: 'uppercase',
} as const;

const containerStyle = {
  flexDirection: 'row',
  flexWrap: 'wrap',
  alignItems: 'center',
  paddingTop: 2 + getTopInset(),
  paddingBottom: 10,
  pointerEvents: 'box-none',
} as const;

export const HeaderStyles = StyleSheet.create({
  /** Contains a screen and its header. */
  HeaderHoc: { flex: 1, backgroundColor: palette.white },
  content: { flex: 1 },
  container: { ...containerStyle, minHeight: standardHeaderHeight() },
  HeaderFullScreen: {
    ...containerStyle,
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    zIndex: 1,
    minHeight: headerHeight(),
    backgroundColor: palette.transparent,
  },
  withSecondRow: { minHeight: headerHeight() + 50 },
  row: { width: '100%', flexDirection: 'row', alignItems: 'center', pointerEvents: 'box-none' },
  /** As high as an icon, so that the title keeps its place if there are no icons. */
  side: {
    flexGrow: 1,
    flexBasis: 0,
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 44,
    pointerEvents: 'box-none',
  },
  left: { paddingLeft: 13 },
  right: { justifyContent: 'flex-end', paddingRight: 10 },
  center: { flexShrink: 1, alignItems: 'center', pointerEvents: 'box-none' },
  wide: { flexBasis: 250 },
  wideForGuests: { flexBasis: 177 },
  title: titleStyle,
  titleDark: { ...titleStyle, color: palette.white },
  /** For titles that only screen readers announce. */
  visibilityOff: { position: 'absolute', opacity: 0, width: 0 },
  spoken: { position: 'absolute', width: 1, height: 1 },
  fullRow: { width: '100%' },
  flagTouch: { marginHorizontal: 8 },
  flagBox: { borderWidth: 1, borderColor: palette.accessibleGrey },
  coins: { width: 26, height: 44, marginEnd: 6 },
  smallIconBox: { width: 22, height: 24, marginRight: 15, alignItems: 'center', justifyContent: 'center' },
  backgroundPicture: { width: '100%', minHeight: 110 },
  picture: { ...StyleSheet.absoluteFill, width: '100%', height: '100%' },
  /** Darkens the background picture, so that white icons are visible on it. */
  shade: { ...StyleSheet.absoluteFill, backgroundColor: palette.black, opacity: 0.4 },
  searchRow: { width: '100%', flexDirection: 'row', alignItems: 'center', marginTop: 4 },
  search: { flex: 1, height: '100%' },
  noControl: { marginLeft: 10 },
  lastInRow: { marginRight: 10 },
  titleRow: { width: '100%', paddingHorizontal: 25, marginTop: 10, backgroundColor: palette.white },
});
