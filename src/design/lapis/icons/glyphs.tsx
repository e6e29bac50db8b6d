import type { LucideIcon } from 'lucide-react-native';
import FullScreen from 'lucide-react-native/icons/maximize';
import FullScreenExit from 'lucide-react-native/icons/minimize';
import Pause from 'lucide-react-native/icons/pause';
import Play from 'lucide-react-native/icons/play';
import ShoppingBag from 'lucide-react-native/icons/shopping-bag';
import Profile from 'lucide-react-native/icons/user-round';
import VolumeOn from 'lucide-react-native/icons/volume-2';
import VolumeOff from 'lucide-react-native/icons/volume-x';
import Close from 'lucide-react-native/icons/x';
import { createLineIcon, createSvgIcon, type Drawing } from '../../resources/drawing';
import { brandMarks } from '../../resources/drawings/brandMarks';

/** Logos ignore `stroke`, because it would thicken their letters. */
const createBrandGlyph = (xml: string): Drawing => {
  const Mark = createSvgIcon(xml);
  return ({ stroke: _, ...props }) => <Mark {...props} />;
};
/** An icon that is filled with the colour of its lines. */
const createSolidGlyph = (glyph: () => LucideIcon): Drawing => {
  const Outline = createLineIcon(glyph);
  return (props) => <Outline fill={props.color} {...props} />;
};

const crestSvg =
  '<svg xmlns="http://www.w3.org/2000/svg" width="24" height="24" viewBox="0 0 24 24" fill="none" stroke="currentColor" stroke-width="1.6" stroke-linecap="round" stroke-linejoin="round"><path d="M12 2.5 19.5 5v6.4c0 4.8-3 8.2-7.5 10.1-4.5-1.9-7.5-5.3-7.5-10.1V5Z"/><path d="m8.6 8.4 3.4 7 3.4-7"/></svg>';

export const CrestIcon = createBrandGlyph(crestSvg);
export const CloseIcon = createLineIcon(() => Close);
export const FullScreenExitIcon = createLineIcon(() => FullScreenExit);
export const FullScreenIcon = createLineIcon(() => FullScreen);
export const LogoIcon = createBrandGlyph(brandMarks.brand);
export const PauseIcon = createSolidGlyph(() => Pause);
export const PlayIcon = createSolidGlyph(() => Play);
export const ProfileIcon = createLineIcon(() => Profile);
export const ShoppingBagIcon = createLineIcon(() => ShoppingBag);
export const VolumeOffIcon = createLineIcon(() => VolumeOff);
export const VolumeOnIcon = createLineIcon(() => VolumeOn);

export const icons = {
  crest: CrestIcon,
  close: CloseIcon,
  fullScreenExit: FullScreenExitIcon,
  fullScreen: FullScreenIcon,
  logo: LogoIcon,
  pause: PauseIcon,
  play: PlayIcon,
  profile: ProfileIcon,
  shoppingBag: ShoppingBagIcon,
  volumeOff: VolumeOffIcon,
  volumeOn: VolumeOnIcon,
};

export type IconName = keyof typeof icons;
export const iconNames = Object.keys(icons) as IconName[];
