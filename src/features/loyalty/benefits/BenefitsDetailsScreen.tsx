import { useEffect, useEffectEvent } from 'react';
import { trackGoldLoopBenefitsDetailsCTA } from '@/core/analytics/benefits';
import { createAndLogVellsError } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { navShowModal } from '@/core/navigation';
import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { ImageWithOverlay } from '@/framework/ImageWithOverlay';
import { trKeys, useTr } from '@/i18n';
import { ScrollView, StyleSheet, Text, View } from '@/platform/ui';
import { getState, useAppSelector } from '@/store';
import { automation, format } from '@/ui/automation';
import { Ruler, Touchable } from '@/ui/controls';
import { openDeeplink } from '@/ui/links';
import { showInvalidBenefitErrorPopup } from '@/ui/popups';
import { ScreenTheme, ScreenWrapper, type StyledScreenProps, withScreenStyle } from '@/ui/screen';
import { trackBenefitDetailsScreen, trackBenefitsScreen, trackGoldLoopUserBenefitsTileClick } from '../analytics';
import { type Benefit, canBeShown, findBenefit, getPictureUrl, toInboxMessage } from './benefit';

const testIds = automation.id.BenefitScreenVKA;
const texts = trKeys.BENEFITS;

const getAllBenefits = (): Benefit[] => getState().user.benefits?.benefits ?? [];

/** Sends an analytics event when the member presses a button in the message of a benefit. */
function handlePressInbox(id: string) {
  const { benefitDetails, bannerContent } =
    getAllBenefits().find(({ benefitDetails }) => benefitDetails?.benefitId && benefitDetails.benefitId === id) ?? {};
  trackGoldLoopBenefitsDetailsCTA({
    benefit_name: bannerContent?.title ?? '',
    benefit_id: benefitDetails?.benefitId ?? '',
    benefit_category: benefitDetails?.category ?? '',
    promo_group_id: benefitDetails?.promoGroupId ?? '',
    link_id: bannerContent?.headline ?? '',
    link_text: bannerContent?.cta_links?.[0]?.link_url ?? '',
  });
}

function trackBenefitOpened({ benefitDetails, bannerContent }: Benefit) {
  trackGoldLoopUserBenefitsTileClick(bannerContent?.title ?? '', benefitDetails?.benefitId ?? '');
  trackBenefitDetailsScreen(bannerContent?.title);
}

/** Opens the message of the benefit if it is complete. Otherwise, opens the page that the benefit links to. */
function openBenefit(benefit: Benefit) {
  const { title, headline, modal_content, cta_links } = benefit.bannerContent ?? {};
  if (title && headline && modal_content && getPictureUrl(benefit)) {
    trackBenefitOpened(benefit);
    const passProps = { message: toInboxMessage(benefit), handlePressInbox };
    navShowModal({ name: 'InboxItemScreen', passProps }).catch(ignore);
    return;
  }
  const url = cta_links?.[0]?.link_url;
  if (!url) return;
  if (title) trackBenefitOpened(benefit);
  void openDeeplink(url, title);
}

function openBenefitByName(benefits: Benefit[], name: string) {
  const benefit = findBenefit(benefits, name);
  if (benefit) return openBenefit(benefit);
  const error = createAndLogVellsError({
    errorType: 'InvalidBenefit',
    devNote: `Deeplink: Benefit ${name} not found!`,
  });
  showInvalidBenefitErrorPopup(error);
}

const createAnalyticsSummary = (benefits: Benefit[]) => ({
  totaltiles: benefits.length,
  ...benefits.map(({ benefitDetails, bannerContent }) => ({
    tileTitle: bannerContent?.title,
    tileSubtitle: bannerContent?.headline,
    tileCategory: benefitDetails?.category,
    tilePromoGroupId: benefitDetails?.promoGroupId,
  })),
});

type Props = StyledScreenProps & { deeplink?: { benefit_name: string } };

function BenefitsDetails({ deeplink }: Props) {
  const tr = useTr();
  const benefits: Benefit[] = useAppSelector(({ user }) => user.benefits?.benefits) ?? [];
  const onMount = useEffectEvent(() => {
    if (!benefits.length) return;
    if (deeplink) openBenefitByName(benefits, deeplink.benefit_name);
    trackBenefitsScreen(createAnalyticsSummary(benefits));
  });
  useEffect(() => onMount(), []);
  return (
    <ScreenWrapper>
      <ScrollView contentContainerStyle={styles.page}>
        <SvgRes.GoldLoopHorizontal aria-hidden />
        <View style={styles.texts}>
          <Text role="heading" aria-level={2} style={styles.heading} testID={testIds.NewBenefits}>
            {tr.string(texts.NEW_BENEFITS)}
          </Text>
          <Text style={typography.meta} testID={testIds.BenefitsDescription}>
            {tr.string(texts.BENEFITS_DESCRIPTION)}
          </Text>
        </View>
        {benefits.map(
          (benefit, index) =>
            canBeShown(benefit) && <Tile key={benefit.benefitDetails?.benefitId} benefit={benefit} index={index} />,
        )}
        <Ruler />
      </ScrollView>
    </ScreenWrapper>
  );
}

function Tile({ benefit, index }: { benefit: Benefit; index: number }) {
  const tr = useTr();
  const { eyebrow, title } = benefit.bannerContent ?? {};
  const details = tr.string(texts.SEE_DETAILS);
  return (
    <Touchable
      role="link"
      aria-label={[eyebrow, title, details].filter(Boolean).join(', ')}
      testID={format(testIds.BenefitsOverlay, { index })}
      style={styles.tile}
      onPress={() => openBenefit(benefit)}
    >
      <ImageWithOverlay
        style={StyleSheet.absoluteFill}
        imageProps={{ source: { uri: getPictureUrl(benefit) }, resizeMode: 'cover', style: styles.picture }}
        overlayPosition="center"
        overlay={
          <View style={styles.middle}>
            <Text style={styles.eyebrow} testID={format(testIds.BenefitsEyebrow, { index: eyebrow || 0 })}>
              {eyebrow}
            </Text>
            <Text style={styles.title} testID={format(testIds.BenefitsTitle, { index: title || 0 })}>
              {title}
            </Text>
          </View>
        }
      />
      <Text style={styles.details} testID={format(testIds.SeeDetails, { index: details })}>
        {details}
      </Text>
    </Touchable>
  );
}

/** Lists the benefits of a member in the Americas. */
export const BenefitsDetailsScreen = withScreenStyle(BenefitsDetails, {
  theme: ScreenTheme.light,
  headerTitleScreen: texts.YOUR_GOLD_LOOP_BENEFITS,
});

const textOnPicture = { color: palette.white, textAlign: 'center' } as const;

const styles = StyleSheet.create({
  page: { alignItems: 'center', paddingHorizontal: 24, paddingTop: 24, paddingBottom: 48, gap: 24 },
  texts: { alignSelf: 'stretch', gap: 8 },
  heading: { ...typography.metaBold, fontSize: 16, lineHeight: 20 },
  tile: { alignSelf: 'stretch', height: 448, backgroundColor: palette.blue },
  picture: { width: '100%', height: '100%' },
  /** Keeps the white text readable on light pictures. */
  middle: { width: '100%', alignItems: 'center', gap: 8, padding: 16, backgroundColor: 'rgba(7, 11, 33, 0.7)' },
  eyebrow: { ...typography.metaBold, ...textOnPicture },
  title: { ...typography.header1, ...textOnPicture },
  details: {
    ...typography.metaBold,
    ...textOnPicture,
    position: 'absolute',
    bottom: 0,
    width: '100%',
    paddingVertical: 16,
    backgroundColor: 'rgba(7, 11, 33, 0.7)',
  },
});
