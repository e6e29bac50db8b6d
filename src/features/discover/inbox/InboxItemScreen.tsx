import { useEffect, useState } from 'react';
import { trackGoldLoopBenefitsDetailsCTA } from '@/core/analytics/benefits';
import { ignore } from '@/core/ignore';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { links } from '@/platform/links';
import { navigation } from '@/platform/navigation';
import { Image, ScrollView, StyleSheet, Text, View } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { automation, format } from '@/ui/automation';
import { CTAButton, CTAButtonPreset } from '@/ui/controls';
import { VellsHTML } from '@/ui/html';
import { openDeeplink } from '@/ui/links';
import { showConfirmationAlert } from '@/ui/popups';
import { ScreenTheme, ScreenWrapper, type StyledScreenProps, withScreenStyle } from '@/ui/screen';
import { trackInboxContentClicked } from '../analytics';
import { getMessageBlocks, type MessageBlock, type MessageButton, type MessageExtras } from './messageBlocks';
import { getRedemptionURL, musicBenefitName } from './musicOffer';
import { RaffleContent } from './RaffleContent';
import type { RaffleBenefit } from './raffle';

/** A message of the inbox, or one that was created from a benefit of the loyalty programme. */
type Message = {
  id?: string;
  title?: string;
  subtitle?: string;
  benefit_name?: string;
  category?: string;
  promoGroupId?: string;
  extras?: MessageExtras;
};

type Props = StyledScreenProps & {
  message: Message;
  handlePressInbox?: (id: string) => void;
  category?: string;
  promoGroupId?: string;
  benefit?: RaffleBenefit;
};

const testIds = automation.id.GoldLoopBenefitsScreen;

/**
 * The member's personal link for the music offer, or an empty text until it is loaded. The link of a previous member is
 * never returned.
 */
function useRedemptionUrl(isMusic: boolean, uid: string | undefined) {
  const [redemption, setRedemption] = useState({ uid, address: '' });
  useEffect(() => {
    if (isMusic) getRedemptionURL().then((address) => setRedemption({ uid, address }));
  }, [isMusic, uid]);
  return redemption.uid === uid ? redemption.address : '';
}

/** Shows a message or a benefit with all its pictures and buttons. */
function InboxItem({ componentId, message, handlePressInbox, benefit, ...props }: Props) {
  const tr = useTr();
  const { id = '', title = '', subtitle, benefit_name, extras } = message;
  const isMusic = benefit_name === musicBenefitName;
  const uid = useAppSelector(({ user }) => user.data.uid);
  const redemptionUrl = useRedemptionUrl(isMusic, uid);

  const openOffer = () =>
    showConfirmationAlert({
      title: tr.string(trKeys.AppleMusic.TITLE),
      message: tr.string(trKeys.AppleMusic.MESSAGE),
      cancelText: tr.string(trKeys.Common.CANCEL),
      confirmText: tr.string(trKeys.Common.CONTINUE),
      onConfirm: async () => {
        if (await links.canOpen(redemptionUrl).catch(() => false)) links.open(redemptionUrl).catch(ignore);
      },
    });

  async function press({ title: text, link }: MessageButton) {
    trackInboxContentClicked(text);
    trackGoldLoopBenefitsDetailsCTA({
      benefit_name: title,
      benefit_id: id,
      benefit_category: props.category ?? message.category ?? '',
      promo_group_id: props.promoGroupId ?? message.promoGroupId ?? '',
      link_id: text,
      link_text: link,
    });
    handlePressInbox?.(id);
    if (isMusic) return openOffer();
    await navigation.dismissModal(componentId).catch(ignore);
    await openDeeplink(link, text);
  }

  return (
    <ScreenWrapper>
      <ScrollView contentContainerStyle={styles.page}>
        {getMessageBlocks(extras).map((block) => {
          const buttons = (!isMusic || redemptionUrl) && (
            <Buttons buttons={block.buttons} style={isMusic ? styles.above : styles.below} onPress={press} />
          );
          return (
            <View key={block.number}>
              {block.imageURL && (
                <Image
                  source={{ uri: block.imageURL }}
                  accessible={false}
                  accessibilityIgnoresInvertColors
                  testID={format(testIds.BenefitImage, { index: block.number })}
                  style={styles.picture}
                />
              )}
              <View style={[styles.texts, block.number === 0 && styles.first]}>
                {block.number === 0 && (
                  <>
                    <Text role="heading" testID={testIds.BenefitTitle} style={styles.title}>
                      {title}
                    </Text>
                    <Text testID={testIds.BenefitSubtitle} style={styles.subtitle}>
                      {subtitle}
                    </Text>
                  </>
                )}
                {isMusic && buttons}
                <Details details={block.details} />
                {!isMusic && <View style={!block.details && styles.apart}>{buttons}</View>}
              </View>
            </View>
          );
        })}
        {benefit?.bannerContent?.shared_content?.raffle_content?.length ? (
          <RaffleContent key={uid} benefit={benefit} />
        ) : null}
      </ScrollView>
    </ScreenWrapper>
  );
}

function Details({ details }: Pick<MessageBlock, 'details'>) {
  const tr = useTr();
  if (!details) return null;
  return (
    <View style={styles.details}>
      <Text role="heading" testID={testIds.Details} style={styles.heading}>
        {tr.string(trKeys.Common.DETAILS)}
      </Text>
      <VellsHTML rawHtml={details} />
    </View>
  );
}

type ButtonsProps = { buttons: MessageButton[]; style: object; onPress: (button: MessageButton) => unknown };

const Buttons = ({ buttons, style, onPress }: ButtonsProps) =>
  buttons.map((button) => (
    <CTAButton
      key={button.title + button.link}
      preset={CTAButtonPreset.primary}
      title={button.title}
      automationId={testIds.RenderButton}
      style={style}
      onDebouncedPress={() => onPress(button)}
    />
  ));

export const InboxItemScreen = withScreenStyle(InboxItem, {
  theme: ScreenTheme.light,
  accessibilityHeaderTitle: trKeys.Screens.InboxItemScreen,
});

const styles = StyleSheet.create({
  page: { paddingBottom: 40 },
  picture: { width: '100%', height: 280, backgroundColor: palette.skeletonGrey },
  texts: { marginHorizontal: 24 },
  first: { marginTop: 40 },
  title: { ...typography.header2, marginBottom: 12 },
  subtitle: { ...typography.meta, fontSize: 16, lineHeight: 24 },
  details: { marginTop: 32, marginBottom: 24 },
  heading: { ...typography.header3, marginBottom: 12 },
  /** Distance from the text above if there are no details in between. */
  apart: { marginTop: 24 },
  below: { marginBottom: 18 },
  above: { marginTop: 18 },
});
