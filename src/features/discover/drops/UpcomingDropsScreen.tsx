import { isMerak } from '@/env';
import { trKeys } from '@/i18n';
import {
  HeaderElementPresetCombo,
  ScreenTheme,
  ScreenWrapper,
  type StyledScreenProps,
  withScreenStyle,
} from '@/ui/screen';
import { UpcomingDrops } from './UpcomingDrops';

const Drops = ({ componentId, languageUpdateKey }: StyledScreenProps) => (
  <ScreenWrapper>
    <UpcomingDrops key={languageUpdateKey} componentId={componentId} />
  </ScreenWrapper>
);

export const UpcomingDropsScreen = withScreenStyle(Drops, {
  theme: ScreenTheme.light,
  headerTitleScreen: trKeys.Screens.UPCOMING_DROPS,
  ...(isMerak
    ? { showSearchBar: true }
    : { rightHeaderElements: HeaderElementPresetCombo.search, showSearchAndScanBar: true }),
});
