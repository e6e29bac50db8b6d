import omit from 'lodash/omit';
import { PressableMediaCard, type PressableMediaCardProps } from '../components/MediaCard';
import { FeedHTML, type FeedHTMLProps } from './FeedHTML';
import type { HtmlStyleProps } from './feedHtmlStyle';
import { FeedItemType } from './feedModel';

/** A picture or a video from the content service. Its size is only used in blocks, not in cards. */
export type FeedMedia = PressableMediaCardProps['mediaProps'] & {
  aspectRatio?: string;
  bgImg?: PressableMediaCardProps['bgImg'];
  h?: number | string;
  videoUrl?: string;
  w?: number | string;
};

export type FeedTexts = {
  copy?: string;
  html?: string;
  htmlProps?: Partial<FeedHTMLProps>;
  htmlStyleProps?: HtmlStyleProps;
  subcopy?: string;
};

export type FeedCardRecord = Omit<PressableMediaCardProps, 'children' | 'mediaProps' | 'onCardPress'> &
  FeedTexts & {
    feedItemType: 'card' | 'page';
    media?: FeedMedia;
    onFeedItemPress?: () => void;
  };

/** A feed item of the type card or page. */
export function FeedCard({ copy, feedItemType, html, htmlProps, htmlStyleProps, subcopy, ...card }: FeedCardRecord) {
  const { media = {}, onFeedItemPress, ...props } = card;
  const markup = html || copy || subcopy;
  return (
    <PressableMediaCard
      justify={feedItemType === FeedItemType.PAGE ? 'center' : 'flex-end'}
      {...props}
      bgImg={media.bgImg}
      videoUrl={media.videoUrl || props.videoUrl}
      mediaProps={omit(media, ['aspectRatio', 'bgImg', 'h', 'videoUrl', 'w'])}
      onCardPress={onFeedItemPress}
    >
      {markup && <FeedHTML rawHtml={markup} styleProps={htmlStyleProps} {...htmlProps} />}
    </PressableMediaCard>
  );
}
