import { ignore } from '@/core/ignore';
import { StyleSheet, View } from '@/platform/ui';
import {
  accentArgs,
  Box,
  disabledArgs,
  Icon,
  IconButton,
  iconArgs,
  iconNames,
  iconSizeArgs,
  Label,
  mutedArgs,
  Text,
  themeColorVariants,
  variantArgs,
} from '../lapis';
import { imgRes } from '../resources';
import { Playground } from './Playground';
import { Page } from './page';

export const iconStories = {
  Icon: () => (
    <Page>
      <Playground
        args={{
          ...iconArgs({ options: iconNames }, 'name'),
          ...iconSizeArgs({}, 'size'),
          ...accentArgs(),
          ...mutedArgs(),
        }}
      >
        {(values) => <Icon {...values} />}
      </Playground>
      <View style={styles.tiles}>
        {iconNames.map((name) => (
          <View key={name} style={styles.tile}>
            <Icon name={name} aria-hidden />
            <Label fontSize="sm">{name}</Label>
          </View>
        ))}
        <View style={styles.tile}>
          <Icon source={imgRes.vellRed} accessibilityLabel="A picture" />
          <Label fontSize="sm">source</Label>
        </View>
      </View>
      <Box direction="row">
        <Icon name="crest" size="lg" inline lineHeight={24} aria-hidden />
        <Text> In a line of text</Text>
      </Box>
    </Page>
  ),
  'Icon button': () => (
    <Page>
      <Playground
        args={{
          ...iconArgs({ options: iconNames, defaultValue: 'shoppingBag' }, 'name'),
          ...iconSizeArgs({ defaultValue: 'fab' }),
          ...variantArgs(),
          ...disabledArgs(),
        }}
      >
        {(values) => <IconButton {...values} alignSelf="center" accessibilityLabel={values.name} onPress={ignore} />}
      </Playground>
      {themeColorVariants.map((variant) => (
        <Box key={variant} direction="row" align="center" style={styles.row}>
          <IconButton name="play" accessibilityLabel={variant} iconSize="fab" variant={variant} onPress={ignore} />
          <IconButton
            name="play"
            accessibilityLabel={`${variant}, round`}
            iconSize="fab"
            variant={variant}
            rounded="circle"
            shadow="sm"
            onPress={ignore}
          />
          <IconButton
            name="play"
            accessibilityLabel={`${variant}, disabled`}
            iconSize="fab"
            variant={variant}
            disabled
          />
          <Label>{variant}</Label>
        </Box>
      ))}
    </Page>
  ),
};

const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', flexWrap: 'wrap' },
  tile: { width: '33.3%', minHeight: 96, alignItems: 'center', justifyContent: 'space-between', paddingVertical: 8 },
  row: { gap: 12 },
});
