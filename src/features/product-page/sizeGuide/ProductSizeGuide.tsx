import { type ReactNode, useState } from 'react';
import { palette, typography } from '@/design/theme';
import { isVka } from '@/env';
import { Accordion } from '@/framework/Accordion';
import { trKeys, useTr } from '@/i18n';
import { Image, ScrollView, StyleSheet, Text, View } from '@/platform/ui';
import { WebView } from '@/platform/webview';
import type { SizeGuide } from '@/records/content';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { Touchable } from '@/ui/controls';
import { trackHowToMeasurePressed } from '../analytics';
import { getVisibleCharts, hasBothUnitSystems, sizeGuideIdsByProductType } from './guides';
import { buildGuidePage, type PageType, pageHeightScript } from './pages';

type Props = {
  sizeGuideId?: string;
  productType?: { code?: string };
  /** Makes the charts collapsible, for screens that show more than the size guide. */
  useSizeGuideAccordion?: boolean;
};

const testIds = automation.id.SizeGuideScreen;
const texts = trKeys.SizeGuide;

/** The size charts of one guide, and instructions for measuring. */
export function ProductSizeGuide({ sizeGuideId, productType, useSizeGuideAccordion = false }: Props) {
  const tr = useTr();
  const guides = useAppSelector(({ cms }) => cms.data.sizeGuideDetail?.entries);
  const [isImperial, setIsImperial] = useState(isVka);
  const id = sizeGuideId || sizeGuideIdsByProductType[productType?.code ?? ''];
  const guide = guides?.find(({ size_guide_id }) => size_guide_id === id);

  const charts = (
    <>
      {hasBothUnitSystems(guide) && <UnitSwitch isImperial={isImperial} onChange={setIsImperial} />}
      {getVisibleCharts(guide, isImperial)
        .filter(({ chart_container }) => chart_container)
        .map(({ chart_title, chart_container }) => (
          <View key={chart_title} style={styles.chart}>
            <Text role="heading" aria-level={2} style={styles.chartTitle} testID={testIds.ChartTitle}>
              {chart_title}
            </Text>
            <GuidePage type="table" body={chart_container} />
          </View>
        ))}
    </>
  );
  const measuring = guide?.measurement_instructions?.text_container && (
    <Section title={tr.string(texts.HOW_TO_MEASURE)} testID={testIds.HowToMeasure} onToggle={trackHowToMeasurePressed}>
      <HowToMeasure instructions={guide.measurement_instructions} />
    </Section>
  );
  if (useSizeGuideAccordion)
    return (
      <ScrollView>
        <Section title={tr.string(texts.TITLE)} testID={automation.id.ProductDisplay.SizeGuideButton}>
          {charts}
        </Section>
        {measuring}
      </ScrollView>
    );
  return (
    <ScrollView contentContainerStyle={styles.guide}>
      {measuring}
      {charts}
    </ScrollView>
  );
}

type SectionProps = { title: string; testID: string; onToggle?: () => void; children: ReactNode };

const Section = ({ title, testID, onToggle, children }: SectionProps) => (
  <View testID={testID}>
    <Accordion
      title={<Text style={typography.header4}>{title.toUpperCase()}</Text>}
      accessibilityLabel={title}
      analyticsFunctionOnToggle={onToggle}
      paddingHorizontal={0}
    >
      {children}
    </Accordion>
  </View>
);

type SwitchProps = { isImperial: boolean; onChange: (isImperial: boolean) => void };

/** Shows both systems of units and highlights the selected one. */
function UnitSwitch({ isImperial, onChange }: SwitchProps) {
  const tr = useTr();
  const [metric, imperial] = [tr.string(texts.METRIC), tr.string(texts.IMPERIAL)];
  return (
    <Touchable
      role="switch"
      aria-checked={isImperial}
      aria-label={`${imperial}, ${metric}`}
      hitSlop={10}
      style={styles.switch}
      onPress={() => onChange(!isImperial)}
    >
      {[metric, imperial].map((unit, at) => {
        const isShown = isImperial === (at === 1);
        return (
          <View key={unit} style={[styles.unit, isShown && styles.knob]}>
            <Text
              style={[styles.unitText, !isShown && styles.faint]}
              testID={isShown ? testIds.ImpericalOrMetric : undefined}
            >
              {unit}
            </Text>
          </View>
        );
      })}
    </Touchable>
  );
}

type Instructions = NonNullable<SizeGuide['measurement_instructions']>;

const HowToMeasure = ({ instructions: { image, text_container } }: { instructions: Instructions }) => (
  <View testID={testIds.SizeTable}>
    {Boolean(image?.url) && <Image source={{ uri: image?.url }} resizeMode="contain" style={styles.picture} />}
    <GuidePage type="text" body={text_container} />
  </View>
);

/** A web view that is as high as its content. */
function GuidePage({ type, body }: { type: PageType; body: string }) {
  const [height, setHeight] = useState(0);
  return (
    <View style={{ height }} testID={testIds.SizeTable}>
      <WebView
        isFullHeight
        source={{ html: buildGuidePage(type, body) }}
        injectedScript={pageHeightScript}
        style={styles.page}
        onMessage={({ data }) => setHeight(Number(data) || 0)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  guide: { paddingHorizontal: 24, paddingBottom: 48 },
  chart: { marginBottom: 32 },
  chartTitle: { ...typography.header4, marginBottom: 12 },
  switch: {
    flexDirection: 'row',
    alignSelf: 'flex-end',
    marginVertical: 20,
    borderRadius: 16,
    backgroundColor: palette.greyBackground,
  },
  unit: { minWidth: 32, height: 32, paddingHorizontal: 6, alignItems: 'center', justifyContent: 'center' },
  knob: { borderWidth: 1, borderColor: palette.darkBlue, borderRadius: 16, backgroundColor: palette.white },
  unitText: typography.meta,
  faint: { color: palette.darkMediumGrey },
  picture: { width: 269, height: 369, alignSelf: 'center' },
  page: { flex: 1 },
});
