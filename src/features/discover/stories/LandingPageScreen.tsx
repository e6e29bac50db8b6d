import { useEffect, useEffectEvent } from 'react';
import { isAnswerLost } from '@/core/errors';
import { vellsDataSource } from '@/data';
import { typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { FailureNotice, Spinner } from '@/ui/controls';
import { ScreenTheme, ScreenWrapper, type StyledScreenProps, withScreenStyle } from '@/ui/screen';
import { useLatestAnswer } from '@/ui/useLatestAnswer';
import { trackLandingPage } from '../analytics';
import { DiscoveryService } from '../content/DiscoveryService';
import type { FeedStackItem } from '../content/feedItems';
import { FeedStack } from '../feed/FeedStack';
import { useDeepLinks } from '../feed/useDeepLinks';

type LandingPageContent = { title?: string; blocks: FeedStackItem[] };

async function fetchPage(id: string): Promise<LandingPageContent> {
  const [entry] = (await vellsDataSource.cms.fetchLandingPage(id)).entries;
  const story = entry?.stories?.[0];
  return { title: entry?.title, blocks: (story && DiscoveryService.resolveScrollingEditorial(story).data) ?? [] };
}

/**
 * Returns an empty page if the server has refused the request, because the page does not exist then. Throws the error
 * if the answer was lost, because the page may exist.
 */
function handlePageError(error: unknown): LandingPageContent {
  if (isAnswerLost(error)) throw error;
  return { blocks: [] };
}

/** A campaign page, which links from outside the app can open. */
function LandingPage({ componentId, landingPageId }: StyledScreenProps & { landingPageId: string }) {
  const tr = useTr();
  const { answer: page, error, ask } = useLatestAnswer<LandingPageContent>();
  useDeepLinks();
  const load = () => void ask(fetchPage(landingPageId).catch(handlePageError));
  const loadOnMount = useEffectEvent(load);
  useEffect(() => loadOnMount(), []);

  const title = page?.title;
  useEffect(() => {
    if (title) trackLandingPage(title, landingPageId);
  }, [title, landingPageId]);

  const { ERROR_PAGE_HEADER, ERROR_PAGE_PARAGRAPH, ERROR_PAGE_TITLE } = trKeys.LandingPage;
  const isMissing = page?.blocks.length === 0;
  return (
    <ScreenWrapper>
      <View style={styles.header}>
        <Text role="heading" numberOfLines={1} style={styles.title}>
          {isMissing ? tr.string(ERROR_PAGE_HEADER) : title}
        </Text>
      </View>
      {isMissing && (
        <View style={styles.error}>
          <Text style={styles.errorTitle}>{tr.string(ERROR_PAGE_TITLE)}</Text>
          <Text style={typography.paragraph}>{tr.string(ERROR_PAGE_PARAGRAPH)}</Text>
        </View>
      )}
      {!page && !error && <Spinner />}
      {error && <FailureNotice error={error} onRetry={load} />}
      {page && page.blocks.length > 0 && (
        <FeedStack
          componentId={componentId}
          data={page.blocks}
          showCloseButton={false}
          contentContainerStyle={styles.blocks}
        />
      )}
    </ScreenWrapper>
  );
}

export const LandingPageScreen = withScreenStyle(LandingPage, {
  theme: ScreenTheme.light,
  isFullScreen: true,
  accessibilityHeaderTitle: trKeys.Screens.LANDING_PAGE,
});

const styles = StyleSheet.create({
  header: { height: 45, marginTop: 50, marginHorizontal: '15%', alignItems: 'center', justifyContent: 'center' },
  title: { ...typography.header3, textTransform: 'uppercase' },
  error: { marginHorizontal: 27 },
  errorTitle: { ...typography.header2, marginVertical: 56 },
  blocks: { paddingTop: 4 },
});
