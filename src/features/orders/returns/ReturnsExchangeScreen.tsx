import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { ScrollView, StyleSheet, Text, View } from '@/platform/ui';
import { CTAButton, CTAButtonPreset, TextWithVellsUnderline } from '@/ui/controls';
import { goToLink, Links } from '@/ui/links';
import { ScreenTheme, ScreenWrapper, withScreenStyle } from '@/ui/screen';

const { ProductList, Returns } = trKeys;

/** The returns portal expects country and language in lower case. */
const returnsPortalOptions = { useLanguageOnly: true, useLowerCaseValues: true };

const returnMethods = [
  {
    title: Returns.RETURN_BY_MAIL,
    text: Returns.RETURN_BY_MAIL_DESCRIPTION,
    link: Returns.RETURN_BY_MAIL_LINK_TEXT,
    open: goToLink(Links.RETURN_BY_MAIL, returnsPortalOptions),
  },
  {
    title: Returns.EXCHANGE_BY_MAIL,
    text: Returns.EXCHANGE_BY_MAIL_DESCRIPTION,
    link: Returns.EXCHANGE_BY_MAIL_LINK_TEXT,
    open: goToLink(Links.EXCHANGE_BY_MAIL, returnsPortalOptions),
  },
];

/** General information about returns and exchanges, for shoppers who want to know it before they buy. */
function ReturnsExchange() {
  const tr = useTr();
  const learnMore = tr.string(ProductList.LEARN_MORE);
  return (
    <ScreenWrapper>
      <ScrollView contentContainerStyle={styles.content}>
        <View style={styles.block}>
          <Text style={typography.paragraph}>{tr.string(Returns.RETURNS_AND_EXCHANGES_DESCRIPTION)}</Text>
        </View>
        {returnMethods.map(({ link, open, text, title }) => (
          <View key={title} style={styles.block}>
            <Text role="heading" style={typography.header4}>
              {tr.string(title)}
            </Text>
            <Text style={typography.paragraph}>{tr.string(text)}</Text>
            <TextWithVellsUnderline label={tr.string(link)} style={styles.link} onDebouncedPress={open} />
          </View>
        ))}
        <CTAButton
          preset={CTAButtonPreset.outlineLight}
          title={learnMore}
          accessibilityHint={learnMore}
          onDebouncedPress={goToLink(Links.LEARN_MORE)}
        />
      </ScrollView>
    </ScreenWrapper>
  );
}

export const ReturnsExchangeScreen = withScreenStyle(ReturnsExchange, {
  theme: ScreenTheme.light,
  headerTitleScreen: Returns.RETURNS_AND_EXCHANGES,
});

const styles = StyleSheet.create({
  content: { gap: 24, padding: 24 },
  block: { gap: 12, paddingBottom: 24, borderBottomWidth: 1, borderColor: palette.rulerGrey },
  link: { alignSelf: 'flex-start', alignItems: 'flex-start', width: 200 },
});
