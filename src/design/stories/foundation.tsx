/*
 * Shows the basics of the design: colours, text styles, icons and pictures. Almost everything is
 * listed from the records themselves, so a new colour, icon or picture appears without a change
 * here. The names decide the rest: patterns sort icons and pictures into stories and choose a dark
 * ground for those that are white. Most stories lay out `Tile`s inside `Tiles`.
 */
import mapValues from 'lodash/mapValues';
import type { ReactNode } from 'react';
import { Image, StyleSheet, Text, View } from '@/platform/ui';
import { brand, Heading, palette as hues, Label, ThemeColorProvider, useTheme } from '../lapis';
import { type IconName, imgRes, type PictureName, SvgRes } from '../resources';
import { palette, type TextStyleName, typography } from '../theme';
import { Page, type StoryGroup } from './page';

/**
 * `Object.entries` types the keys as `string`, and the cast restores the exact names. It holds
 * only while the record has no keys beyond its type.
 */
const getEntries = <Name extends string, Value>(record: Record<Name, Value>) =>
  Object.entries(record) as [Name, Value][];

const Tiles = ({ children }: { children: ReactNode }) => (
  <Page>
    <View style={styles.tiles}>{children}</View>
  </Page>
);

type TileProps = { name: string; dark?: boolean; wide?: boolean; children: ReactNode };

/**
 * Later styles in an array win, so `wideTile` replaces the width of `tile`, and the dark colour
 * replaces the white of `stand`.
 */
const Tile = ({ name, dark = false, wide = false, children }: TileProps) => (
  <View style={[styles.tile, wide && styles.wideTile]}>
    <View style={[styles.stand, dark && { backgroundColor: palette.denim }]}>{children}</View>
    <Label fontSize="xxs" textAlign="center">
      {name}
    </Label>
  </View>
);

/**
 * The line break puts the value of the colour below its name.
 */
const Swatch = ({ name, color }: { name: string; color: string }) => (
  <Tile name={`${name}\n${color}`}>
    <View style={[styles.swatch, { backgroundColor: color }]} />
  </Tile>
);

/**
 * Some text styles have no `color`, so the check with `in` comes first. If either check fails, the
 * spread gets `false` and adds nothing.
 */
const getTextStyle = (name: TextStyleName) => ({
  ...typography[name],
  // White text needs a dark background.
  ...('color' in typography[name] && typography[name].color === palette.white && { backgroundColor: palette.denim }),
});

/**
 * Matches names that end in `Light` or `White`. The lookbehind leaves out those where `Coins`
 * stands right before `Light`, so `CoinsLight` gets the normal ground. The names in the list need
 * a dark ground too, but their endings don't show it.
 */
const isWhiteIcon = (name: string) =>
  /(?<!Coins)Light$|White$/.test(name) || ['GPayCTA', 'Pause', 'Play', 'VolumeOff', 'VolumeOn'].includes(name);
/**
 * The keys become story titles, and `Brand` also makes tiles wide. The patterns are tied to the
 * start of the name: `VellRed` and `VellsUnderline` are brand icons, and `GPayCTA` fits `G.*Pay`.
 * An icon that fits two patterns appears in both stories. Don't add the flag `g`: `test` would
 * then remember its last position and skip names.
 */
const iconGroups = {
  Brand: /^(Vell(Red|s(Underline|GoldLoopLogo))|LargeVells|GoldLoop)/,
  Flags: /^FlagIcon/,
  Payment:
    /^(Visa|Amex|Master|Discover|Maestro|Diners|Bancontact|Dankort|Carte|Klarna|G.*Pay|ApplePay|Venmo|Paypal|After)/,
};

/**
 * The icons get no props here, so each one shows the size that it has by itself.
 */
const renderIcons = (isIncluded: (name: string) => boolean) => (
  <Tiles>
    {getEntries(SvgRes)
      .filter(([name]) => isIncluded(name))
      .map(([name, Icon]: [IconName, (typeof SvgRes)[IconName]]) => (
        <Tile key={name} name={name} dark={isWhiteIcon(name)} wide={iconGroups.Brand.test(name)}>
          <Icon />
        </Tile>
      ))}
  </Tiles>
);

/**
 * A picture either fits the pattern or doesn't, so it appears in exactly one of the two stories.
 * The stories call this while they render, when the pattern below is already set.
 */
const renderPictures = (isLarge: boolean) => (
  <Tiles>
    {getEntries(imgRes)
      .filter(([name]) => largePicturePattern.test(name) === isLarge)
      .map(([name, source]: [PictureName, (typeof imgRes)[PictureName]]) => (
        <Tile key={name} name={name} dark={/^(back|cart)Light$|^g[pP]ay(Dark|CTA)/.test(name)}>
          <Image source={source} resizeMode="contain" style={isLarge ? styles.picture : styles.smallPicture} />
        </Tile>
      ))}
  </Tiles>
);
/**
 * `navFallback1` and `intro_2` fit by their start, and `Background` may stand anywhere in the
 * name. A big picture that fits nothing here ends up among the small ones, drawn at 56 by 44.
 */
const largePicturePattern = /Screen$|^intro|^interstitial|Background|[cC]ard$|^nav|^default|BG$|^giftWrap/;

/**
 * Has to be a component of its own, because `useTheme` reads the nearest provider above it. Called
 * in the story itself, it would give the same outer theme for all variants. It returns one row for
 * each state of a card, such as its normal one.
 */
const CardColors = () => {
  const { theme } = useTheme();
  return Object.entries(theme.color.card).map(([state, { bg, fg, border, muted, accent, link }]) => (
    <View key={state} style={[styles.card, { backgroundColor: bg, borderColor: border }]}>
      <Text style={{ color: fg }}>{state}</Text>
      <Text style={{ color: muted.fg }}>muted</Text>
      <Text style={{ color: accent.fg }}>accent</Text>
      <Text style={{ color: link.fg }}>link</Text>
    </View>
  ));
};

/**
 * The scales are flattened into one list of swatches, with the title as the React key, so titles
 * must be unique. If `brand` and `hues` had a scale of the same name, the one from `hues` would
 * win. The app typography has a white ground of its own, on which `getTextStyle` sets white text
 * apart.
 */
export const foundationStories: StoryGroup[] = [
  {
    title: 'Colours',
    stories: {
      'App palette': () => (
        <Tiles>
          {getEntries(palette).map(([name, color]) => (
            <Swatch key={name} name={name} color={color} />
          ))}
        </Tiles>
      ),
      'Lapis scales': () => (
        <Tiles>
          {Object.values({ ...brand, ...hues })
            .flatMap((scale) => Object.values(scale))
            .map(({ title, hex }) => (
              <Swatch key={title} name={title} color={hex} />
            ))}
        </Tiles>
      ),
      'Lapis grounds': () => (
        <Page>
          {(['default', 'brand', 'primary', 'success', 'warning', 'danger'] as const).map((variant) => (
            <ThemeColorProvider key={variant} variant={variant}>
              <Heading fontSize="h4">{variant}</Heading>
              <CardColors />
            </ThemeColorProvider>
          ))}
        </Page>
      ),
    },
  },
  {
    title: 'Text styles',
    stories: {
      'App typography': () => (
        <View style={styles.paper}>
          <Page>
            {getEntries(typography).map(([name]) => (
              <Text key={name} style={getTextStyle(name)}>
                {name}
              </Text>
            ))}
          </Page>
        </View>
      ),
      'Lapis sizes': () => (
        <Page>
          {['h1', 'h2', 'h3', 'h4', 'h5', 'h6'].map((size) => (
            <Heading key={size} fontSize={size}>
              {size}
            </Heading>
          ))}
          {['xxs', 'xs', 'sm', 'md', 'lg', 'xl', '2xl'].map((size) => (
            <Label key={size} fontSize={size}>
              {size}
            </Label>
          ))}
          {(['light', 'normal', 'bold', 'bolder'] as const).map((weight) => (
            <Label key={weight} fontSize="md" fontWeight={weight} fontFamily="code">
              {weight}
            </Label>
          ))}
        </Page>
      ),
    },
  },
  {
    title: 'Icons and pictures',
    stories: {
      ...mapValues(iconGroups, (pattern) => () => renderIcons((name) => pattern.test(name))),
      // Collects what no group claims, so a new icon can't go missing from the catalogue.
      Icons: () => renderIcons((name) => !Object.values(iconGroups).some((pattern) => pattern.test(name))),
      'Small pictures': () => renderPictures(false),
      'Large pictures': () => renderPictures(true),
    },
  },
];

/**
 * Three tiles of 33.3% make 99.9% and fit in one row. At 33.4% they would need 100.2%, and the
 * third would wrap.
 */
const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', flexWrap: 'wrap' },
  wideTile: { width: '50%' },
  tile: { width: '33.3%', padding: 4, alignItems: 'center' },
  stand: {
    width: '100%',
    minHeight: 56,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    borderRadius: 6,
    backgroundColor: palette.white,
  },
  swatch: { width: '100%', height: 56, borderRadius: 6, borderWidth: 1, borderColor: palette.outlinedGrey },
  picture: { width: '100%', height: 120 },
  smallPicture: { width: 56, height: 44 },
  card: { flexDirection: 'row', justifyContent: 'space-between', padding: 12, borderWidth: 1 },
  paper: { flex: 1, backgroundColor: palette.white },
});
