import { useState } from 'react';
import { showShippingAndReturns } from '@/core/featureFlags';
import { GLOBAL } from '@/data/global';
import { fontFamily, palette, typography } from '@/design/theme';
import { Accordion } from '@/framework/Accordion';
import { type Texts, trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import { useAppSelector } from '@/store';
import { automation } from '@/ui/automation';
import { TextWithVellsUnderline } from '@/ui/controls';
import { VellsHTML } from '@/ui/html';
import { productDetailInteraction, trackProductPageEvent } from '../analytics';
import { getFeatureValues, isGiftCard, type PageProduct } from '../model/product';
import type { SectionProps } from './section';

const testIds = automation.id.ProductDisplay;
const texts = trKeys.ProductDisplay;

function getFitAndComposition(product: PageProduct, tr: Texts) {
  const classifications = isGiftCard(product) ? [] : product.classifications;
  return {
    fit: getFeatureValues(classifications, tr.string(texts.FIT), 'apparel.fit'),
    composition: getFeatureValues(classifications, tr.string(texts.MATERIALS), 'apparel.material'),
  };
}

const Bullets = ({ entries }: { entries: string[] }) => (
  <View style={styles.bullets}>
    {entries.filter(Boolean).map((entry, at) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: two entries can have the same text, and the order never changes
      <View key={at} style={styles.bullet}>
        <Text style={styles.fact}>•</Text>
        <Text style={[styles.fact, styles.factText]}>{entry}</Text>
      </View>
    ))}
  </View>
);

export function ColourAndStyleNumber({ product }: { product: PageProduct }) {
  const tr = useTr();
  const { colorName, code } = product;
  return (
    <View style={styles.styleInfo} testID={testIds.ColorText}>
      {Boolean(colorName) && (
        <Text style={styles.fact} testID={testIds.ColorText}>
          {tr.string(texts.COLOR, { color: colorName })}
        </Text>
      )}
      <Text style={styles.fact} testID={testIds.StyleText}>
        {tr.string(texts.STYLE, { style: code })}
      </Text>
    </View>
  );
}

const Description = ({ html, maxLines }: { html: string; maxLines?: number }) => (
  <VellsHTML
    rawHtml={html}
    suppressLinks={GLOBAL.PDP.linksToBeSuppressed}
    maxLines={maxLines}
    testID={testIds.ProductDescriptionContainer}
  />
);

/** Up to four sections with details about the product. They expand on a tap, but only one can be open at a time. */
export function Drawers({ page: { product }, edition }: SectionProps) {
  const tr = useTr();
  const hasReturns = useAppSelector(showShippingAndReturns);
  const [openDrawer, setOpenDrawer] = useState<string>();
  const { fit, composition } = getFitAndComposition(product, tr);
  const { description } = product;
  const promises = edition.deliveryPromises.map((key) => tr.string(key));
  const bullets = (entries: string[]) => entries.length > 0 && <Bullets entries={entries} />;
  // `name` is for analytics events, which use English in all languages.
  const drawers = [
    { name: 'How it fits', title: texts.HOW_IT_FITS, content: bullets(fit) },
    { name: 'Composition & Care', title: texts.COMPOSITION, content: bullets(composition) },
    { name: 'Shipping & Returns', title: texts.SHIPPING_AND_RETURNS, content: hasReturns && bullets(promises) },
    {
      name: 'About this product',
      title: texts.ABOUT_THIS_PRODUCT,
      content: description && (
        <View style={styles.about}>
          <Description html={description} />
          <ColourAndStyleNumber product={product} />
        </View>
      ),
    },
  ];

  function toggle(name: string) {
    if (openDrawer) productDetailInteraction('collapse', openDrawer, product);
    if (openDrawer !== name) productDetailInteraction('expand', name, product);
    setOpenDrawer(openDrawer === name ? undefined : name);
  }

  return (
    <View style={styles.drawers}>
      {drawers
        .filter(({ content }) => content)
        .map(({ name, title, content }) => (
          <Accordion
            key={name}
            title={<Text style={styles.drawerTitle}>{tr.string(title)}</Text>}
            accessibilityLabel={tr.string(title)}
            isAccordionOpen={openDrawer === name}
            analyticsFunctionOnToggle={() => toggle(name)}
            paddingHorizontal={0}
            plusMinusStyle={styles.sign}
            style={styles.drawer}
          >
            {content}
          </Accordion>
        ))}
    </View>
  );
}

/** The information about fit and composition, without drawers. */
function FitComposition({ product }: { product: PageProduct }) {
  const tr = useTr();
  const { fit, composition } = getFitAndComposition(product, tr);
  return (
    <>
      <Text style={styles.listTitle}>{tr.string(texts.HOW_IT_FITS)}</Text>
      <Bullets entries={fit} />
      <Text style={styles.listTitle}>{tr.string(texts.COMPOSITION)}</Text>
      <Bullets entries={composition} />
    </>
  );
}

/** The number of lines of the description that are shown at first. */
const MAX_LENGTH = 3;

/** The description and the details of the product, for shops that do not use `Drawers`. */
export function PlainDetails({ page: { product } }: SectionProps) {
  const tr = useTr();
  const [showMoreDetails, setShowMoreDetails] = useState(false);
  const { description, classifications } = product;
  const toggle = () => {
    trackProductPageEvent('PDP More Details');
    setShowMoreDetails(!showMoreDetails);
  };
  return (
    <View>
      {Boolean(description) && (
        <Description html={description ?? ''} maxLines={showMoreDetails ? undefined : MAX_LENGTH} />
      )}
      <ColourAndStyleNumber product={product} />
      {Boolean(classifications?.length) && (
        <>
          {showMoreDetails && <FitComposition product={product} />}
          <TextWithVellsUnderline
            label={tr.string(showMoreDetails ? texts.LESS_DETAILS : texts.MORE_DETAILS)}
            automationId={testIds.MoreDetailsLink}
            onDebouncedPress={toggle}
          />
        </>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  drawers: { borderTopWidth: 1, borderTopColor: palette.rulerGrey },
  drawer: { borderBottomWidth: 1, borderBottomColor: palette.rulerGrey },
  drawerTitle: { ...typography.header4, lineHeight: 20 },
  sign: { fontWeight: 'normal', color: palette.black },
  about: { paddingBottom: 20 },
  bullets: { marginTop: 12, marginBottom: 10 },
  bullet: {
    flexDirection: 'row',
    gap: 8,
    padding: 5,
    paddingTop: 2,
    paddingBottom: 8,
    borderBottomWidth: 1,
    borderBottomColor: palette.accessibleGrey,
  },
  fact: { fontFamily: fontFamily.arial, fontSize: 16, lineHeight: 22, letterSpacing: 1, color: palette.grey },
  factText: { flex: 1 },
  listTitle: { ...typography.header4, marginTop: 22, marginBottom: 12 },
  styleInfo: { marginTop: 12 },
});
