import { useWindowDimensions } from '@/platform/ui';

/**
 * Style for each button in a row. The buttons are equally wide, or below each other if a large font would break their
 * words.
 */
export const useRowButtonStyle = () => ({ flexGrow: 1, flexBasis: 120 * useWindowDimensions().fontScale });
