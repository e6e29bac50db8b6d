import type { ComponentProps, ReactElement, ReactNode } from 'react';
import { Box } from '@/design/lapis/components/Box';
import { Button } from '@/design/lapis/components/Button';
import { Card } from '@/design/lapis/components/Card';
import { Image } from '@/design/lapis/components/Image';
import { Heading, Label, Text } from '@/design/lapis/components/text';
import { getColor } from '@/design/lapis/theme/getColor';
import { ThemeProvider } from '@/design/lapis/theme/ThemeProvider';
import { FlatList, Pressable, type StyleProp, StyleSheet, useWindowDimensions, type ViewStyle } from '@/platform/ui';
import { ProductListSkeleton } from '@/ui/products';
import type { CardCarouselItem } from './recommendations';

type ListProps = Partial<ComponentProps<typeof FlatList<CardCarouselItem>>>;

type Props = Omit<ListProps, 'horizontal' | 'style'> & {
  items?: CardCarouselItem[];
  onItemPress?: (item: CardCarouselItem) => unknown;
  eyebrow?: string;
  headline?: string;
  ctaText?: ReactNode;
  onCTAPress?: () => void;
  width?: number;
  height?: number;
  itemWidth?: number;
  itemHeight?: number;
  itemGap?: number;
  initialIndex?: number;
  style?: StyleProp<ViewStyle>;
};

/** A horizontal list of cards, with a headline above and a button below. */
export function CardCarousel({
  items = [],
  onItemPress,
  eyebrow,
  headline,
  ctaText,
  onCTAPress,
  width,
  height = 430,
  itemWidth = 232,
  itemHeight = 280,
  itemGap = 20,
  initialIndex = 0,
  style,
  ...list
}: Props) {
  const window = useWindowDimensions();
  return (
    <ThemeProvider>
      <Card w={width ?? window.width} h={height} style={style}>
        {(eyebrow || headline) && (
          <Box style={styles.header}>
            {eyebrow && (
              <Label fontSize="sm" mb={4}>
                {eyebrow}
              </Label>
            )}
            {headline && (
              <Heading role="heading" aria-level={2} fontSize="h2" fontWeight="bold" textTransform="uppercase">
                {headline}
              </Heading>
            )}
          </Box>
        )}
        {items.length === 0 ? (
          <ProductListSkeleton />
        ) : (
          <FlatList
            decelerationRate={0}
            automaticallyAdjustContentInsets={false}
            showsHorizontalScrollIndicator={false}
            snapToAlignment="center"
            {...list}
            horizontal
            data={items}
            initialScrollIndex={initialIndex}
            keyExtractor={({ key }, at) => key || String(at)}
            getItemLayout={(_, index) => ({
              length: itemWidth + itemGap,
              offset: (itemWidth + itemGap) * index,
              index,
            })}
            renderItem={({ item, index }) => (
              <Pressable
                role="link"
                aria-label={`${item.description}, ${item.details}`}
                testID={`pressableProduct${item.key}`}
                onPress={() => onItemPress?.(item)}
              >
                <Card w={itemWidth} mb={16} mr={index === items.length - 1 ? 0 : itemGap}>
                  <Image
                    source={{ uri: item.image }}
                    w={itemWidth}
                    h={itemHeight}
                    mb={12}
                    accessibilityIgnoresInvertColors
                  />
                  {item.description !== '' && (
                    <Text fontSize="sm" mb={4} numberOfLines={2}>
                      {item.description}
                    </Text>
                  )}
                  {item.details !== '' && (
                    <Label fontSize="sm" fontWeight="bold">
                      {item.details}
                    </Label>
                  )}
                </Card>
              </Pressable>
            )}
          />
        )}
        {ctaText && (
          <Box style={styles.footer}>
            <Button onPress={onCTAPress} fontSize="sm" px={0} py={4} style={styles.cta}>
              {typeof ctaText === 'string' ? <Text>{ctaText}</Text> : (ctaText as ReactElement)}
            </Button>
          </Box>
        )}
      </Card>
    </ThemeProvider>
  );
}

const styles = StyleSheet.create({
  header: { marginBottom: 18 },
  footer: { marginTop: 12 },
  cta: { borderBottomWidth: 2, borderBottomColor: getColor('brand') },
});
