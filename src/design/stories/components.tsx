/*
 * Builds the catalogue group for the Lapis components, as a record from story title to a function
 * that renders the story. Many stories start with a `Playground`, whose arguments come from the
 * `...Args` helpers and whose values are spread on the component, followed by fixed examples.
 * Where a value isn't a plain prop, such as the text of a heading, the story takes it out before
 * the spread. The stories for feeds, icons and media come from their own modules and are merged
 * into the same record.
 */
import { ignore } from '@/core/ignore';
import {
  accentArgs,
  Box,
  Button,
  borderWidthArgs,
  buttonModeArgs,
  Card,
  Carousel,
  type ColorVariant,
  dimensionArgTypes,
  disabledArgs,
  fontSizeArgs,
  fontWeightArgs,
  getColor,
  Heading,
  headingSizeArgs,
  Image,
  imageResizeModeArgs,
  Label,
  labelArgs,
  loadingArgs,
  loremIpsum,
  marginArgs,
  mediaUrlArgs,
  mutedArgs,
  paddingArgs,
  Rule,
  roundedArgs,
  Skein,
  shadowArgs,
  spotColorArgs,
  Text,
  textAlignArgs,
  textArgs,
  themeColorVariants,
  themeModeArgs,
  useTheme,
  variantArgs,
} from '../lapis';
import { imgRes } from '../resources';
import { feedStories } from './feed';
import { iconStories } from './icons';
import { mediaStories } from './media';
import { Playground } from './Playground';
import { Page, type StoryGroup } from './page';

/**
 * `heading` serves both as the title of a card and as the first text in the heading playground,
 * and `picture` is the text shown on top of pictures.
 */
const titles = { heading: 'Denim for all days', light: 'Always light', dark: 'Dark', picture: 'On a picture' };
/**
 * Pairs of a title and a picture. The title is also the React key in the small carousel, so two
 * slides can't share one. `as const` keeps the pairs as tuples, so that destructuring gives each
 * half its own type.
 */
const slides = [
  ['Trucker jackets', imgRes.navFallback2],
  ['Jeans', imgRes.navFallback1],
  ['Bags', imgRes.navFallback4],
] as const;
/**
 * Each entry is spread on a `Label`, and its keys become the text, so the last one reads "color,
 * fontWeight, textTransform". The entry as JSON is the React key, which means that two equal
 * entries would clash.
 */
const sampleLabelProps = [
  { accent: true },
  { muted: true },
  { disabled: true },
  { color: 'brand', fontWeight: 'bold', textTransform: 'uppercase' },
] as const;

/**
 * Shows one variant in four states, side by side: normal, outline, disabled and loading. The
 * Button story renders it once for each entry of `themeColorVariants`.
 */
function ButtonExamples({ variant }: { variant: ColorVariant }) {
  // The ground of a solid inverted button is put behind the inverted outline. For other variants
  // the style is `false`, which React Native skips.
  const { active } = useTheme().theme.color.solid.inverted;
  // `as const` keeps literal types such as `'sm'`. Without it they would widen to `string`, which
  // a prop with a fixed set of values doesn't accept. The label isn't part of the shared look,
  // because each button names the state that it shows.
  const look = { variant, px: 'sm', fontSize: 'sm', alignSelf: 'center', onPress: ignore } as const;
  return (
    <Box direction="row" align="center" style={{ gap: 8 }}>
      <Button {...look} label={variant} />
      {/* Inverted outlines are invisible on a normal background. */}
      <Box style={variant === 'inverted' && { backgroundColor: active.bg }}>
        <Button {...look} label="outline" mode="outline" />
      </Box>
      <Button {...look} label="disabled" disabled />
      <Button {...look} label="loading" loading />
    </Box>
  );
}

/**
 * An object keeps its keys in the order in which they were added, so the merged feed, icon and
 * media stories stand between Image and Rule. Titles must differ across all these modules: a later
 * story with the same title would silently replace the earlier one.
 */
export const componentStories: StoryGroup[] = [
  {
    title: 'Lapis',
    stories: {
      // The coloured ground makes the spacing visible: padding shows as ground around the text,
      // and margin as empty space outside it. The padding starts at `md`, so there is something to
      // see before a control is touched.
      Box: () => (
        <Page>
          <Playground args={{ ...paddingArgs({ defaultValue: 'md' }), ...marginArgs(), ...dimensionArgTypes.w() }}>
            {(values) => (
              <Box {...values} style={{ backgroundColor: getColor('brand', 500, 0.2) }}>
                <Label>{loremIpsum()}</Label>
              </Box>
            )}
          </Playground>
          <Box direction="row" justify="space-between" p="sm">
            {['left', 'right'].map((side) => (
              <Label key={side}>{side}</Label>
            ))}
          </Box>
          <Box align="center" py="lg">
            <Label>{loremIpsum()}</Label>
          </Box>
        </Page>
      ),
      // `alignSelf` and `onPress` come after the spread values, so no control can replace them.
      // The last button shows `block`, which the playground has no control for.
      Button: () => (
        <Page>
          <Playground
            args={{
              ...labelArgs(),
              ...variantArgs(),
              ...buttonModeArgs(),
              ...roundedArgs(),
              ...disabledArgs(),
              ...loadingArgs(),
            }}
          >
            {(values) => <Button {...values} alignSelf="center" onPress={ignore} />}
          </Playground>
          {themeColorVariants.map((variant) => (
            <ButtonExamples key={variant} variant={variant} />
          ))}
          <Button block rounded="pill" shadow="md" label="Full width" onPress={ignore} />
        </Page>
      ),
      // `borderWidth` is taken out and converted, so that the card gets a number even if the
      // control hands over a text: `'2'` becomes 2. In the card with a picture, `overflow:
      // 'hidden'` cuts the content at the rounded corners, and the `Skein` comes before the
      // heading because later siblings are drawn on top of earlier ones.
      Card: () => (
        <Page>
          <Playground
            args={{
              ...themeModeArgs(),
              ...variantArgs(),
              ...roundedArgs({ defaultValue: 'lg' }),
              ...shadowArgs({ defaultValue: 'md' }),
              ...borderWidthArgs(),
            }}
          >
            {({ borderWidth, ...values }) => (
              <Card {...values} borderWidth={Number(borderWidth)} p="md">
                <Heading fontSize="h3">{titles.heading}</Heading>
                <Text muted>{loremIpsum()}</Text>
              </Card>
            )}
          </Playground>
          <Card p="md" rounded="lg" shadow="md">
            <Heading fontSize="h3">{titles.light}</Heading>
            <Text>{loremIpsum()}</Text>
          </Card>
          <Card mode="dark" variant="primary" p="md" rounded="lg">
            <Heading fontSize="h3">{titles.dark}</Heading>
            <Text muted>{loremIpsum()}</Text>
          </Card>
          <Card
            bgImg={imgRes.navFallback2}
            h={220}
            rounded="lg"
            justify="flex-end"
            p="md"
            style={{ overflow: 'hidden' }}
          >
            <Skein overlayOpacity={0.5} />
            <Heading fontSize="h2" color="white">
              {titles.picture}
            </Heading>
          </Card>
        </Page>
      ),
      'Carousel, full screen': () => (
        <Carousel fullScreen separatorWidth={8}>
          {([imgRes.intro_2, imgRes.intro_3, imgRes.intro_4] as const).map((source) => (
            <Image key={String(source)} source={source} w="100%" h="100%" />
          ))}
        </Carousel>
      ),
      'Carousel, small': () => (
        <Box flex={1} pt="md">
          <Carousel>
            {slides.map(([title, source]) => (
              <Card key={title} w={231} rounded="md" shadow="sm" style={{ overflow: 'hidden' }}>
                <Image source={source} w="100%" h={280} />
                <Heading fontSize="h4" p="md">
                  {title}
                </Heading>
              </Card>
            ))}
          </Carousel>
        </Box>
      ),
      'Heading and texts': () => (
        <Page>
          <Playground
            args={{ ...textArgs({ defaultValue: titles.heading }), ...headingSizeArgs(), ...textAlignArgs() }}
          >
            {({ text, ...values }) => <Heading {...values}>{text}</Heading>}
          </Playground>
          <Playground args={{ ...textArgs(), ...fontSizeArgs(), ...fontWeightArgs(), ...accentArgs(), ...mutedArgs() }}>
            {({ text, ...values }) => <Text {...values}>{text}</Text>}
          </Playground>
          <Heading>{titles.heading}</Heading>
          <Heading fontSize="h3" truncate>
            {loremIpsum()}
          </Heading>
          <Text lineClamp={2}>{loremIpsum(2)}</Text>
          {sampleLabelProps.map((look) => (
            <Label key={JSON.stringify(look)} {...look}>
              {Object.keys(look).join(', ')}
            </Label>
          ))}
        </Page>
      ),
      // The address comes from a text field and is incomplete while someone types. Only a text
      // that starts with `http` is passed on, so `'htt'` gives `undefined`. The `?.` covers a
      // value that isn't set yet. The fixed `source` and size come after the spread, so the values
      // can't replace them.
      Image: () => (
        <Page>
          <Playground args={{ ...mediaUrlArgs(), ...imageResizeModeArgs(), ...roundedArgs() }}>
            {({ bgImg, ...values }) => (
              <Image
                {...values}
                source={imgRes.navFallback2}
                bgImg={bgImg?.startsWith('http') ? bgImg : undefined}
                h={180}
                w="100%"
              />
            )}
          </Playground>
          <Image source={imgRes.navFallback1} h={180} w="100%" rounded="lg" />
          <Image source={imgRes.navFallback4} h={180} w="100%" rounded="lg" justify="flex-end" p="sm">
            <Label color="black">{titles.picture}</Label>
          </Image>
        </Page>
      ),
      ...feedStories,
      ...iconStories,
      ...mediaStories,
      // `muted` is fixed to `false` after the spread values. The rules below the playground go
      // from no props at all to a thick, coloured one at half the width.
      Rule: () => (
        <Page>
          <Playground args={{ ...spotColorArgs(), ...accentArgs(), ...dimensionArgTypes.h({ defaultValue: 3 }) }}>
            {(values) => <Rule {...values} muted={false} />}
          </Playground>
          <Rule />
          <Rule accent h={3} rounded="xs" />
          <Rule muted={false} color="brand" h={6} rounded="pill" w="50%" />
        </Page>
      ),
    },
  },
];
