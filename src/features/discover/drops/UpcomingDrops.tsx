import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { Image, ScrollView, StyleSheet, Text, View } from '@/platform/ui';
import type { DropTile } from '@/records/content';
import { chainActionCreators, requestResult, useAppDispatch, useAppSelector } from '@/store';
import { CTAButton, CTAButtonPreset, Loadable, Touchable } from '@/ui/controls';
import { openDeeplink } from '@/ui/links';
import { trackCollectionClicked } from '../analytics';
import { getPictureUrl } from '../content/media';
import { type DropsSection, getBadgeTextKey, getButtonText, getCollectionLink, getDropSections } from './drops';
import { useDropNotifications } from './useDropNotifications';

/** Limited collections: those on sale now, those that come next, and past ones. */
export function UpcomingDrops({ componentId }: { componentId: string }) {
  const dispatch = useAppDispatch();
  const drops = useAppSelector(({ cms }) => cms.data.upcomingDrops);
  const request = useAppSelector((state) => requestResult(state, 'cms', 'fetchNavigationDetail'));
  const notice = useDropNotifications(componentId);
  // Only for a retry: the drops are part of the shop's navigation, which the shop tab requests.
  const load = () =>
    chainActionCreators()
      .cms.fetchNavigation(dispatch)
      .catch(() => {});
  return (
    <Loadable request={request} hasContent={Boolean(drops)} onRetry={load}>
      <ScrollView>
        {drops &&
          getDropSections(drops).map((section) => (
            <View key={section.name} style={[styles.section, section.name === 'Coming Soon' && styles.coming]}>
              <Text role="heading" aria-level={2} style={styles.headline}>
                {section.header?.headline_text}
              </Text>
              <Text style={styles.intro}>{section.header?.copy}</Text>
              <View style={styles.tiles}>
                {section.tiles.map((tile, index) => (
                  <Tile key={tile._metadata?.uid ?? index} tile={tile} section={section.name} notice={notice} />
                ))}
              </View>
            </View>
          ))}
      </ScrollView>
    </Loadable>
  );
}

/** Screen readers also read the drop's name, because several buttons have the same text. */
const getButtonLabel = (action: string, name?: string | null) => (name ? `${action}, ${name}` : action);

type TileProps = { tile: DropTile; section: DropsSection['name']; notice: ReturnType<typeof useDropNotifications> };

function Tile({ tile, section, notice }: TileProps) {
  const tr = useTr();
  const { copy, exclusivity, image_video_aem: image, sold_out: isSoldOut } = tile;
  const name = tile.headline_text || '';
  const action = getButtonText(tile, tr);
  const badge = getBadgeTextKey(tile);
  const track = () =>
    trackCollectionClicked({
      action_detail: action,
      collection_name: name,
      collection_badge: exclusivity || '',
      section,
    });

  function open() {
    track();
    const link = getCollectionLink(tile);
    if (link && !isSoldOut) void openDeeplink(link);
  }

  return (
    <View style={styles.tile}>
      <Touchable role="link" aria-label={name} disabled={Boolean(isSoldOut)} onPress={open}>
        <Image
          source={{ uri: image?.imageBaseUrl && getPictureUrl(image.imageBaseUrl) }}
          accessible={false}
          accessibilityIgnoresInvertColors
          resizeMode="cover"
          style={styles.picture}
        />
      </Touchable>
      {tile.cta_link_primary ? (
        <CTAButton
          preset={isSoldOut ? CTAButtonPreset.disabled : CTAButtonPreset.primary}
          title={action}
          accessibilityLabel={getButtonLabel(action, name)}
          style={styles.button}
          onDebouncedPress={open}
        />
      ) : (
        <NotifyButton tile={tile} title={action} notice={notice} track={track} />
      )}
      {badge && <Text style={styles.badge}>{tr.string(badge)}</Text>}
      <Text role="heading" aria-level={3} style={styles.name}>
        {name}
      </Text>
      <Text style={styles.copy}>{copy}</Text>
    </View>
  );
}

type NotifyProps = Pick<TileProps, 'tile' | 'notice'> & { title: string; track: () => void };

function NotifyButton({ tile, title, notice, track }: NotifyProps) {
  const tr = useTr();
  const campaign = tile.push_notification_campaign_id;
  if (!campaign) return null;
  const isSubscribed = notice.isSubscribed(campaign);
  const text = isSubscribed ? tr.string(trKeys.ProductDisplay.WE_WILL_NOTIFY_SHORT) : title;
  return (
    <CTAButton
      preset={isSubscribed ? CTAButtonPreset.secondary : CTAButtonPreset.primary}
      title={text}
      accessibilityLabel={getButtonLabel(text, tile.headline_text)}
      loading={notice.isLoading(campaign)}
      style={styles.button}
      onDebouncedPress={() => {
        if (isSubscribed) return;
        track();
        return notice.notifyMe(campaign);
      }}
    />
  );
}

const styles = StyleSheet.create({
  section: { paddingTop: 40, paddingBottom: 24, paddingHorizontal: 8, backgroundColor: palette.white },
  coming: { backgroundColor: palette.lightGrey },
  headline: { ...typography.header2, textAlign: 'center', textTransform: 'uppercase' },
  intro: { ...typography.paragraph, marginTop: 8, marginBottom: 24, marginHorizontal: 24, textAlign: 'center' },
  tiles: { flexDirection: 'row', flexWrap: 'wrap' },
  tile: { width: '50%', paddingHorizontal: 8, marginBottom: 32 },
  picture: { width: '100%', height: 215, backgroundColor: palette.skeletonGrey },
  button: { marginTop: 8 },
  badge: { ...typography.metaBold, marginTop: 12, color: palette.red },
  name: { ...typography.header3, marginTop: 12 },
  copy: { ...typography.meta, marginTop: 4 },
});
