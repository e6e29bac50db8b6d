export * from '@/platform/ui/safeArea';
export * from './catalogue/args';
export type { ArgOverrides, ArgType, ControlType } from './catalogue/argTypes';
export { withPadding } from './catalogue/withPadding';
export { Box, type BoxProps, defaultBoxStyles } from './components/Box';
export { Button, type ButtonProps } from './components/Button';
export { Card, type CardProps, cardVideoProps, defaultCardStyles } from './components/Card';
export { Carousel } from './components/Carousel';
export { Image } from './components/Image';
export { MediaCard, type MediaCardProps, PressableMediaCard } from './components/MediaCard';
export { Rule } from './components/Rule';
export { Skein } from './components/Skein';
export { Heading, Label, Text, type TextProps } from './components/text';
export { Feed } from './feed/Feed';
export { FeedItem, type FeedItemRecord } from './feed/FeedItem';
export { carouselPropKeys, FEED_DEEP_LINK, FeedItemType } from './feed/feedModel';
export * from './icons/glyphs';
export { defaultIconProps, Icon } from './icons/Icon';
export { IconButton } from './icons/IconButton';
export { resolveDimensions, WINDOW_HEIGHT, WINDOW_WIDTH } from './styles/dimensions';
export * from './styles/generators';
export * from './styles/props';
export * from './styles/tokens';
export { blend, isValidColor, multiply, multiplyChannel, screen, screenChannel } from './theme/colorMath';
export { fontConfig, fonts, vellsThemeFontResolver } from './theme/fonts';
export { type ColorName, getColor } from './theme/getColor';
export * from './theme/lists';
export * from './theme/palette';
export { type ColorScheme, type ColorTriple, color, createColorTheme, resolveDefaults } from './theme/scheme';
export { resolveColorFromProps, usePressableStyles, useThemeState } from './theme/state';
export {
  type ResolvedTheme,
  ThemeColorProvider,
  ThemeProvider,
  useChildTheme,
  useRootTheme,
  useTheme,
} from './theme/ThemeProvider';
export { type Theme, themes, vellsTheme } from './theme/vellsTheme';
export { loremIpsum } from './utilities/loremIpsum';
export { type DeepLink, useDeepLinkProps } from './utilities/useDeepLinkProps';
export { useFade } from './utilities/useFade';
export * from './utilities/values';
export { Video } from './video/Video';
export { VideoBackground } from './video/VideoBackground';
export { VideoPlayer, videoPlayerControlsProps } from './video/VideoPlayer';
