import Heart from 'lucide-react-native/icons/heart';
import { createLineIcon, type DrawingProps } from './drawing';

const Outline = createLineIcon(() => Heart);

/** The only icon for which callers choose two colours: `color` fills the heart and `stroke` draws its outline. */
export const Favorites = ({ color, stroke, ...props }: DrawingProps) => (
  <Outline {...props} fill={color} color={stroke} />
);
