import { useState } from 'react';
import { vkeDataSource } from '@/data';
import { SvgRes } from '@/design/resources';
import { typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { ScrollView, StyleSheet, Text } from '@/platform/ui';
import type { MemberBenefits } from '@/records/loyalty';
import { useAppSelector } from '@/store';
import { automation, format } from '@/ui/automation';
import { ScreenTheme, ScreenWrapper, type StyledScreenProps, useScreenEvents, withScreenStyle } from '@/ui/screen';
import { BenefitTile } from './BenefitTile';
import { ImagePanel } from './ImagePanel';

const testIds = automation.id.GoldLoopBenefitsScreen;
const texts = trKeys.BENEFITS;

/** Benefits that every member of the programme has. */
const programmeBenefits = [
  { svgIcon: SvgRes.EasyReturn, heading: texts.FREE_SHIPPING_HEADING, text: texts.FREE_SHIPPING_SUB_HEADING },
  { svgIcon: SvgRes.EarlyAccess, heading: texts.EARLY_ACCESS_HEADING, text: texts.EARLY_ACCESS_SUB_HEADING },
  { svgIcon: SvgRes.Coins, heading: texts.EARN_COINS_HEADING, text: texts.EARN_COINS_SUB_HEADING },
  { svgIcon: SvgRes.GiftCard, heading: texts.BIRTHDAY_REWARD_HEADING, text: texts.BIRTHDAY_REWARD_SUB_HEADING },
];

type Props = StyledScreenProps & { benefitsData?: MemberBenefits };

function GoldLoopBenefits({ componentId, benefitsData }: Props) {
  const tr = useTr();
  const amount = useAppSelector(({ baseStore }) => (baseStore.data.country?.isocode === 'GB' ? '£' : 'euro'));
  const [benefits, setBenefits] = useState(benefitsData);
  useScreenEvents(componentId, {
    didAppear: () => void vkeDataSource.benefits.fetchBenefits().then(setBenefits, () => {}),
  });
  return (
    <ScreenWrapper>
      <ScrollView contentContainerStyle={styles.page}>
        <Text role="heading" aria-level={2} style={styles.heading} testID={testIds.PersonalisedBenefitsHeading}>
          {tr.string(texts.PERSONALISED_BENEFITS)}
        </Text>
        {benefits?.benefits?.map((benefit, index) => {
          const id = benefit.benefitDetails?.benefitId ?? '';
          return (
            <BenefitTile
              key={id || index}
              benefit={benefit}
              index={index}
              section="my benefits tile"
              automationId={format(testIds.GoldLoopBenefit, { index: id })}
            />
          );
        })}
        <Text role="heading" aria-level={2} style={styles.programme} testID={testIds.MemberProgramBenefits}>
          {tr.string(texts.GOLD_LOOP_BENEFITS_PROGRAM)}
        </Text>
        {programmeBenefits.map(({ svgIcon, heading, text }, index) => (
          <ImagePanel
            key={heading}
            svgIcon={svgIcon}
            heading={tr.string(heading, { currency: amount.toUpperCase() })}
            subHeading={tr.string(text, { currency: amount })}
            index={index}
          />
        ))}
      </ScrollView>
    </ScreenWrapper>
  );
}

/** Lists all benefits of a member in Europe. */
export const GoldLoopBenefitsScreen = withScreenStyle(GoldLoopBenefits, {
  theme: ScreenTheme.light,
  headerTitleScreen: texts.GOLD_LOOP_BENEFITS,
});

const styles = StyleSheet.create({
  page: { paddingHorizontal: 16, paddingTop: 24, paddingBottom: 48, gap: 8 },
  heading: { ...typography.header3, marginBottom: 16 },
  programme: { ...typography.paragraph, marginVertical: 24 },
});
