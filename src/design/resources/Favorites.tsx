import Heart from 'lucide-react-native/icons/heart';
import { type DrawingProps, line } from './drawing';

const Outline = line(() => Heart);

/** The only icon with two colours of the caller: `color` fills the heart and `stroke` draws its outline. */
export const Favorites = ({ color, stroke, ...props }: DrawingProps) => (
  <Outline {...props} fill={color} color={stroke} />
);
