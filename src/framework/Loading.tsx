import { ActivityIndicator, type StyleProp, type ViewStyle } from '@/platform/ui';

export const Loading = ({ style }: { style?: StyleProp<ViewStyle> }) => <ActivityIndicator style={style} />;
