import { type ReactNode, useEffect } from 'react';
import {
  Image,
  type ImageSourcePropType,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  TouchableOpacity,
  View,
  type ViewStyle,
} from '@/platform/ui';
import { Button } from '../../Button';
import { type Address, type DayHours, type Distance, formatAddress, formatDistance, formatHours } from './storeTexts';

type Props = {
  /** A key of `layouts`. The default is "1". */
  format?: string;
  locationName: string;
  address: Address;
  hours: DayHours[];
  hourFormat?: string;
  distance?: Distance;
  /** "full" spells out the unit, for example "mile" instead of "mi". */
  distanceFormat?: string;
  navIcon?: ImageSourcePropType;
  onNavButtonPress?: () => void;
  phoneIcon?: ImageSourcePropType;
  onPhoneButtonPress?: () => void;
  phone?: string;
  buttonTitle?: string;
  onButtonPress?: () => void;
  storeImage?: ImageSourcePropType;
  style?: StyleProp<ViewStyle>;
  titleStyle?: StyleProp<TextStyle>;
  textStyle?: StyleProp<TextStyle>;
  linkStyle?: StyleProp<ViewStyle>;
  linkTitleStyle?: StyleProp<TextStyle>;
  buttonStyle?: StyleProp<ViewStyle>;
  buttonTitleStyle?: StyleProp<TextStyle>;
};

type Icon = 'navigation' | 'navigationWithDistance' | 'phone';

type Layout = {
  hasPicture?: boolean;
  /** Whether the distance is shown below the address. */
  hasDistance?: boolean;
  /** A link below the store's details. */
  link?: 'phone' | 'button';
  /** The arrangement of the icons on the right. */
  side: 'rightBox' | 'iconRow' | 'iconColumn' | 'tallIconColumn';
  icons: Icon[];
  hasBottomButton?: boolean;
};

const phoneLinkLayout: Layout = { link: 'phone', side: 'rightBox', icons: ['navigationWithDistance'] };
const iconRowLayout: Layout = { hasDistance: true, side: 'iconRow', icons: ['phone', 'navigation'] };
const pictureLayout = { hasPicture: true, hasDistance: true } as const;
const iconColumnLayout: Layout = { ...pictureLayout, side: 'iconColumn', icons: ['navigation', 'phone'] };

const layouts: Readonly<Record<string, Layout>> = {
  1: phoneLinkLayout,
  2: { ...phoneLinkLayout, hasBottomButton: true },
  3: { side: 'rightBox', icons: ['navigationWithDistance'], hasBottomButton: true },
  4: { side: 'rightBox', icons: ['phone'], hasBottomButton: true },
  5: iconRowLayout,
  6: { ...iconRowLayout, hasBottomButton: true },
  7: iconColumnLayout,
  8: { ...iconColumnLayout, hasBottomButton: true },
  9: { ...pictureLayout, side: 'rightBox', icons: ['navigation'], hasBottomButton: true },
  10: { ...pictureLayout, side: 'rightBox', icons: ['phone'], hasBottomButton: true },
  11: { hasDistance: true, link: 'button', side: 'tallIconColumn', icons: ['navigationWithDistance', 'phone'] },
};

/** Returns a warning if the layout cannot be drawn because a prop is missing. */
function getMissingPropWarning({ link }: Layout, { onPhoneButtonPress, onButtonPress, buttonTitle }: Props) {
  if (link === 'phone' && !onPhoneButtonPress) return 'onPhoneButtonPress is required for this format';
  if (link === 'button' && !onButtonPress) return 'onButtonPress is required for this format';
  return link === 'button' && !buttonTitle ? 'buttonTitle is required for this format' : undefined;
}

function getBottomButtonWarning({ hasBottomButton }: Layout, { onButtonPress, buttonTitle }: Props) {
  if (!hasBottomButton) return undefined;
  if (!onButtonPress) return 'onButtonPress must be specified to display bottom button';
  return buttonTitle ? undefined : 'buttonTitle is required for this format';
}

/** A store with its address, its distance and its opening hours, and buttons for calling it and for navigation. */
export function LocationItem(props: Props) {
  'use no memo'; // React must not cache the result, because the opening hours depend on the current time.
  const layout = layouts[props.format ?? '1'] ?? phoneLinkLayout;
  const gap = getMissingPropWarning(layout, props);
  const warning = gap ?? getBottomButtonWarning(layout, props);
  useEffect(() => {
    if (warning) console.warn(warning);
  });

  if (gap) return <View style={[styles.box, props.style]} />;
  return (
    <View style={[styles.box, props.style]}>
      <View style={styles.topRow}>
        {layout.hasPicture && props.storeImage && <Image source={props.storeImage} style={styles.storeImage} />}
        <View style={styles.details}>
          <StoreDetails {...props} distance={layout.hasDistance ? props.distance : undefined} now={new Date()} />
          {layout.link === 'phone' && (
            <Link
              {...props}
              title={props.phone}
              label={`call ${props.phone ?? props.locationName}`}
              onPress={props.onPhoneButtonPress}
            />
          )}
          {layout.link === 'button' && <Link {...props} title={props.buttonTitle} onPress={props.onButtonPress} />}
        </View>
        <View style={[styles.side, styles[layout.side]]}>
          {layout.icons.map((icon) => (
            <SideIcon key={icon} {...props} icon={icon} />
          ))}
        </View>
      </View>
      {layout.hasBottomButton && (
        <View style={styles.bottom}>
          {!warning && (
            <Button
              title={props.buttonTitle}
              onPress={props.onButtonPress}
              style={props.buttonStyle}
              titleStyle={props.buttonTitleStyle}
            />
          )}
        </View>
      )}
    </View>
  );
}

const StoreDetails = ({ address, distance, textStyle, ...props }: Props & { now: Date }) => (
  <View accessible>
    <Text style={[styles.title, props.titleStyle]}>{props.locationName}</Text>
    <Text style={textStyle}>{formatAddress(address)}</Text>
    {distance && <Text style={textStyle}>{`${formatDistance(distance, props.distanceFormat)} | ${address.city}`}</Text>}
    <Text style={textStyle}>{formatHours(props.hours, props.now, props.hourFormat)}</Text>
  </View>
);

type LinkProps = Pick<Props, 'linkStyle' | 'linkTitleStyle'> & { title?: string; label?: string; onPress?: () => void };

const Link = ({ title, label, onPress, linkStyle, linkTitleStyle }: LinkProps) => (
  <Button
    link
    title={title}
    accessibilityLabel={label}
    hitSlop={10}
    onPress={onPress}
    style={[styles.link, linkStyle]}
    viewStyle={styles.linkView}
    titleStyle={[styles.linkTitle, linkTitleStyle]}
  />
);

function SideIcon({ icon, locationName, distance, ...props }: Props & { icon: Icon }) {
  if (icon === 'phone')
    return <IconButton icon={props.phoneIcon} label={`Call ${locationName}`} onPress={props.onPhoneButtonPress} />;
  return (
    <IconButton icon={props.navIcon} label={`Start navigating to ${locationName}`} onPress={props.onNavButtonPress}>
      {icon === 'navigationWithDistance' && distance && (
        <Text style={styles.iconText}>{formatDistance(distance, props.distanceFormat)}</Text>
      )}
    </IconButton>
  );
}

type IconButtonProps = { icon?: ImageSourcePropType; label: string; onPress?: () => void; children?: ReactNode };

const IconButton = ({ icon, label, onPress, children }: IconButtonProps) =>
  icon && (
    <TouchableOpacity
      accessibilityLabel={label}
      accessibilityRole="button"
      hitSlop={7}
      onPress={onPress}
      style={styles.iconButton}
    >
      <Image resizeMode="contain" source={icon} style={styles.icon} />
      {children}
    </TouchableOpacity>
  );

const styles = StyleSheet.create({
  box: { padding: 15 },
  topRow: { flexDirection: 'row', alignItems: 'center' },
  storeImage: { width: 80, height: 80, marginRight: 10 },
  details: { flex: 1 },
  title: { fontSize: 15, fontWeight: 'bold' },
  link: { width: 130, height: 25, alignItems: 'flex-start', paddingHorizontal: 0 },
  linkView: { justifyContent: 'flex-start' },
  linkTitle: { fontSize: 14, textDecorationLine: 'underline' },
  side: { marginRight: 15 },
  rightBox: { width: 100, alignItems: 'flex-end' },
  iconRow: { width: 80, flexDirection: 'row', justifyContent: 'space-between' },
  iconColumn: { height: 75, justifyContent: 'space-between' },
  tallIconColumn: { height: 90, justifyContent: 'space-between' },
  iconButton: { alignItems: 'center' },
  icon: { width: 30, height: 30 },
  iconText: { marginTop: 5 },
  bottom: { marginTop: 15 },
});
