import omit from 'lodash/omit';
import { Box } from '../components/Box';
import { Button } from '../components/Button';
import { Card } from '../components/Card';
import { Heading, Label } from '../components/text';
import { resolveDimensions } from '../styles/dimensions';
import type { DimensionProps, SpacingProps } from '../styles/props';
import { type DeepLink, useDeepLinkProps } from '../utilities/useDeepLinkProps';
import type { FeedMedia, FeedTexts } from './FeedCard';
import { FeedCarousel, type FeedCarouselRecord } from './FeedCarousel';
import { FeedHTML } from './FeedHTML';
import { findContentField, getMediaSize, omitEmptyFields } from './feedModel';

const contentFields = [
  'carousel',
  'copy',
  'subcopy',
  'html',
  'eyebrowText',
  'headlineText',
  'link',
  'media',
  'spacer',
] as const;

/** The data of a block. If several fields have content, the block shows only the first of them. */
export type FeedBlockRecord = FeedTexts & {
  carousel?: FeedCarouselRecord;
  carouselHeight?: number;
  eyebrowText?: string;
  headlineText?: string;
  link?: DeepLink;
  media?: FeedMedia;
  mediaProps?: FeedMedia;
  spacer?: SpacingProps['pb'];
};

type Props = FeedBlockRecord & Pick<DimensionProps, 'w'> & { isFirstItem?: boolean; isLastItem?: boolean };

/** One element of a story, such as a headline, a text or a picture. */
export function FeedBlock(props: Props) {
  const kind = findContentField(props, contentFields);
  if (!kind) return null;
  return (
    <Card w={props.w} pt={props.isFirstItem ? 'lg' : 'none'} pb={props.isLastItem ? 'lg' : 'none'}>
      <Content {...props} kind={kind} />
    </Card>
  );
}

function Content({ kind, ...block }: Props & { kind: (typeof contentFields)[number] }) {
  switch (kind) {
    case 'carousel':
      return <FeedCarousel h={block.carouselHeight ?? 620} pt="md" {...omitEmptyFields(block.carousel ?? {})} />;
    case 'link':
      return <BlockLink {...block.link} />;
    case 'eyebrowText':
      return (
        <Box w="100%" px="md" pt={block.isFirstItem ? 'none' : 'sm'} pb="sm">
          <Label fontSize="lg">{block.eyebrowText}</Label>
        </Box>
      );
    case 'headlineText':
      return (
        <Box w="100%" px="md" pb="lg">
          <Heading fontSize="h2" fontWeight="bold" textTransform="uppercase">
            {block.headlineText}
          </Heading>
        </Box>
      );
    case 'html':
    case 'copy':
    case 'subcopy':
      return <FeedHTML rawHtml={block[kind] ?? ''} styleProps={block.htmlStyleProps} px="md" {...block.htmlProps} />;
    case 'spacer':
      return <Box w="100%" pb={block.spacer} />;
    case 'media':
      return <BlockMedia media={omitEmptyFields(block.media ?? {})} mediaProps={block.mediaProps} w={block.w} />;
  }
}

function BlockLink(link: DeepLink) {
  const { pressableProps } = useDeepLinkProps(link);
  if (link.hide) return null;
  return (
    <Box w="100%" px="md" my="md">
      <Button {...pressableProps} block variant="inverted" fontSize="sm" textTransform="uppercase" label={link.text} />
    </Box>
  );
}

function BlockMedia({ media, mediaProps, w }: Pick<Props, 'mediaProps' | 'w'> & { media: FeedMedia }) {
  // The inset of 0 makes `resolveDimensions` convert a percentage to pixels.
  const { width, height } = getMediaSize(media, Number(resolveDimensions({ w, inset: { all: 0 } }).width));
  const { bgImg, videoUrl } = media;
  return (
    <Card
      bgImg={bgImg}
      bgMode="cover"
      videoUrl={videoUrl}
      mediaProps={{ ...mediaProps, ...omit(media, ['aspectRatio', 'bgImg', 'h', 'videoUrl', 'w']) }}
      w={width}
      h={height}
      my="sm"
    />
  );
}
