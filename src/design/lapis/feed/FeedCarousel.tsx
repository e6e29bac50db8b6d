import { events } from '@/platform/events';
import { Pressable, type StyleProp, type ViewStyle } from '@/platform/ui';
import { Box } from '../components/Box';
import { Button, type ButtonProps } from '../components/Button';
import { Card } from '../components/Card';
import { Carousel } from '../components/Carousel';
import { Image } from '../components/Image';
import { Heading, Label, Text, type TextProps } from '../components/text';
import { resolveDimensions } from '../styles/dimensions';
import { generateDimensionalStyles, generateFlexStyles, generateSpacingStyles } from '../styles/generators';
import type { BackgroundProps, DimensionProps, FlexProps, SpacingProps } from '../styles/props';
import { getColor } from '../theme/getColor';
import { type ResolvedTheme, useTheme } from '../theme/ThemeProvider';
import { type DeepLink, useDeepLinkProps } from '../utilities/useDeepLinkProps';

export type FeedProduct = Pick<BackgroundProps, 'bgImg'> & { key: string; description?: string; details?: string };

export type FeedCarouselRecord = DimensionProps &
  Pick<SpacingProps, 'pb' | 'pt'> & {
    eyebrowProps?: TextProps;
    eyebrowText?: string;
    headlineProps?: TextProps;
    headlineText?: string;
    itemHeight?: number;
    /** Returns the payload of the event that is sent when a product is pressed. */
    itemMapper?: (item: FeedProduct) => unknown;
    items?: readonly FeedProduct[];
    itemWidth?: number;
    link?: DeepLink & Pick<ButtonProps, 'onPress'>;
    style?: StyleProp<ViewStyle>;
  };

export const getCarouselStyle = (
  theme: Pick<ResolvedTheme, 'spacing'>,
  props: DimensionProps & FlexProps & SpacingProps,
) => ({
  container: {
    ...generateFlexStyles(props),
    ...generateDimensionalStyles(props),
    ...generateSpacingStyles(props, theme.spacing),
  },
});

/** A horizontal list of products, with a headline above and a link below. */
export function FeedCarousel({
  eyebrowProps,
  headlineProps,
  itemMapper,
  items = [],
  link,
  ...props
}: FeedCarouselRecord) {
  const { eyebrowText, headlineText, itemHeight = 300, itemWidth = 232, pb = 'md', pt = 'xl' } = props;
  const { theme } = useTheme();
  const { width, height } = resolveDimensions(props);
  const { container } = getCarouselStyle(theme, { pt, pb, w: props.w ?? width, h: props.h ?? height });
  const { pressableProps } = useDeepLinkProps(link);
  const eventName = itemMapper && link?.onPressEventName;
  return (
    <Card style={[container, props.style]}>
      <Box mb="md" pt="md" px="md">
        {Boolean(eyebrowText) && (
          <Label fontSize="sm" mb="sm" {...eyebrowProps}>
            {eyebrowText}
          </Label>
        )}
        {Boolean(headlineText) && (
          <Heading fontSize="h2" fontWeight="bold" textTransform="uppercase" {...headlineProps}>
            {headlineText}
          </Heading>
        )}
      </Box>
      <Box w="100%" maxH={itemHeight + 60}>
        <Carousel>
          {items.map((item) => (
            <Pressable
              key={item.key}
              accessibilityRole="link"
              disabled={!eventName}
              onPress={() => eventName && events.emit(eventName, itemMapper(item))}
            >
              <Card w={itemWidth} mr="sm" mb="md">
                <Image bgImg={item.bgImg} w={itemWidth} h={itemHeight} mb="sm" />
                <Text fontSize="sm" mb="xs" lineClamp={2}>
                  {item.description}
                </Text>
                <Label fontSize="sm" fontWeight="bold">
                  {item.details}
                </Label>
              </Card>
            </Pressable>
          ))}
        </Carousel>
      </Box>
      <Box pt="lg" px="md">
        {link && !link.hide && (
          <Button
            {...pressableProps}
            label={link.text}
            fontSize="sm"
            fontWeight="normal"
            px={0}
            style={{ borderBottomWidth: 2, borderBottomColor: getColor('brand') }}
          />
        )}
      </Box>
    </Card>
  );
}
