import pick from 'lodash/pick';
import { Children, type ComponentProps } from 'react';
import { Pressable, StyleSheet } from '@/platform/ui';
import { resolveDimensions } from '../styles/dimensions';
import { generateDimensionalStyles } from '../styles/generators';
import { type DimensionProps, dimensionProps, type FlexProps, flexProps, overlayProps } from '../styles/props';
import { type DeepLink, useDeepLinkProps } from '../utilities/useDeepLinkProps';
import { Box } from './Box';
import { Button, type ButtonProps } from './Button';
import { Card, type CardProps } from './Card';
import { Skein } from './Skein';
import { Heading, Label, type TextProps } from './text';

export type MediaCardProps = DimensionProps &
  FlexProps &
  Pick<CardProps, 'bgImg' | 'bgMode' | 'children' | 'fill' | 'mediaProps' | 'mode' | 'style' | 'videoUrl'> &
  Pick<ComponentProps<typeof Skein>, (typeof overlayProps)[number]> & {
    ctaProps?: Partial<ButtonProps>;
    eyebrowColor?: string;
    eyebrowProps?: TextProps;
    eyebrowText?: string;
    headlineColor?: string;
    headlineProps?: TextProps;
    headlineText?: string;
    link?: DeepLink & Pick<ButtonProps, 'onPress'>;
    /** Darkens the picture, so that the texts can be read. */
    showSkein?: boolean;
  };

/** Invisible characters that give a button without a text its normal height. */
const invisibleText = '\u200c\u00a0';

/** A picture or a video with texts and a link. */
export function MediaCard({
  bgMode = 'cover',
  children,
  ctaProps,
  eyebrowColor,
  eyebrowProps,
  eyebrowText,
  headlineColor,
  headlineProps,
  headlineText,
  link,
  mode = 'dark',
  showSkein = true,
  ...props
}: MediaCardProps) {
  const { pressableProps } = useDeepLinkProps(link);
  const hasContent =
    Boolean(eyebrowText || headlineText || link?.text || link?.deepLink) || Children.toArray(children).length > 0;
  return (
    <Card
      {...pick(props, [...dimensionProps, ...flexProps, 'bgImg', 'fill', 'mediaProps', 'style', 'videoUrl'])}
      bgMode={bgMode}
      mode={mode}
    >
      {showSkein && <Skein {...pick(props, overlayProps)} />}
      {hasContent && (
        <Box p="lg" w="100%">
          {Boolean(eyebrowText) && (
            <Label fontSize="md" fontWeight="normal" mb="xs" {...eyebrowProps} color={eyebrowColor}>
              {eyebrowText}
            </Label>
          )}
          {Boolean(headlineText) && (
            <Heading
              fontSize="h1"
              fontWeight="bold"
              mb="md"
              textTransform="uppercase"
              {...headlineProps}
              color={headlineColor}
            >
              {headlineText}
            </Heading>
          )}
          {children}
          {Boolean(link?.deepLink) && (
            <Button
              accessibilityRole="link"
              accessibilityLabel={link?.text || headlineText}
              label={link?.text || invisibleText}
              variant="inverted"
              fontFamily="heading"
              fontSize="sm"
              fontWeight="bold"
              textTransform="uppercase"
              onPress={pressableProps.onPress}
              {...ctaProps}
            />
          )}
        </Box>
      )}
    </Card>
  );
}

type SizeProps = Parameters<typeof resolveDimensions>[0] & DimensionProps & Pick<MediaCardProps, 'fill' | 'style'>;

/** Returns the styles of a card. Its size defaults to the size of the window. */
export function getStyle(props: SizeProps) {
  const { width, height } = resolveDimensions(props);
  return {
    dimensions: generateDimensionalStyles({ ...props, w: props.w ?? width, h: props.h ?? height }),
    card: props.style ?? {},
    fill: StyleSheet.absoluteFill,
  };
}

export type PressableMediaCardProps = MediaCardProps & { onCardPress?: () => void };

/** A `MediaCard` that can be pressed anywhere. A press on its button only triggers the button. */
export function PressableMediaCard({ onCardPress, ...props }: PressableMediaCardProps) {
  if (!onCardPress) return <MediaCard {...props} />;
  const { dimensions, fill } = getStyle(props);
  const hasButton = Boolean(props.link?.deepLink);
  return (
    <Pressable
      // Screen readers cannot reach a button inside an accessible card, so a card with a button is not accessible
      // itself.
      accessible={!hasButton}
      {...(!hasButton && { role: 'button', accessibilityLabel: props.headlineText })}
      style={props.fill ? fill : dimensions}
      onPress={onCardPress}
    >
      <MediaCard {...props} w="100%" h="100%" />
    </Pressable>
  );
}
