import { GLOBAL } from '@/data/global';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { ScrollView, StyleSheet, Text, View } from '@/platform/ui';
import { hashDataProp, useAppSelector } from '@/store';
import { automation, format } from '@/ui/automation';
import { VellsHTML } from '@/ui/html';
import { ScreenTheme, ScreenWrapper, type StyledScreenProps, withScreenStyle } from '@/ui/screen';

type Props = StyledScreenProps & {
  /** The component id of the product page, which has already loaded the product. */
  productComponentId: string;
};

const testIds = automation.id.ProductDisplay;

/** The full description, with details about fit and materials. */
function Screen({ productComponentId }: Props) {
  const tr = useTr();
  const description = useAppSelector((state) => hashDataProp(state, 'productHash', productComponentId, 'description'));
  const classifications = useAppSelector((state) =>
    hashDataProp(state, 'productHash', productComponentId, 'classifications'),
  );
  const features = (classifications ?? [])
    .flatMap(({ features }) => features ?? [])
    .filter(({ name }) => GLOBAL.moreDetailsDescriptions.includes(name));
  return (
    <ScreenWrapper>
      <ScrollView testID={testIds.ProductDescriptionContainer}>
        <View style={styles.section} testID={format(testIds.ProductDescriptionSection, { index: 0 })}>
          <Title text={tr.string(trKeys.ProductDisplay.DESCRIPTION)} />
          <VellsHTML rawHtml={description ?? ''} suppressLinks={GLOBAL.PDP.linksToBeSuppressed} />
        </View>
        {features.map(({ code, name, featureValues }, at) => (
          <View
            key={`${code}${name}`}
            style={[styles.section, styles.ruled]}
            testID={format(testIds.ProductDescriptionSection, { index: at + 1 })}
          >
            <Title text={name} />
            {featureValues?.map(({ value }, place) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: two values can have the same text, and the order never changes
              <Text key={place} style={typography.paragraph}>
                • {value}
              </Text>
            ))}
          </View>
        ))}
      </ScrollView>
    </ScreenWrapper>
  );
}

const Title = ({ text }: { text: string }) => (
  <Text role="heading" style={styles.title}>
    {text.toUpperCase()}
  </Text>
);

export const ProductMoreDetailsScreen = withScreenStyle(Screen, {
  theme: ScreenTheme.light,
  headerTitleScreen: trKeys.ProductDisplay.MORE_DETAILS,
});

const styles = StyleSheet.create({
  section: { marginHorizontal: 24, paddingBottom: 24 },
  ruled: { borderTopWidth: 1, borderTopColor: palette.rulerGrey },
  title: { ...typography.header4, lineHeight: 56 },
});
