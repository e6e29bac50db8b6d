import { palette } from '@/design/theme';
import { type StyleProp, StyleSheet, View, type ViewStyle } from '@/platform/ui';
import { Touchable } from '@/ui/controls';
import type { FeedLink, FeedMedia } from '../content/feedItems';
import { CardBackgroundMedia } from './CardBackgroundMedia';
import { DiscoverButton, DiscoverEyebrowText, DiscoverHeadlineText } from './DiscoverTexts';
import { sendFeedLink } from './useDeepLinks';

type Props = {
  componentId: string;
  eyebrowText?: string;
  headlineText?: string;
  link?: FeedLink;
  media?: FeedMedia;
  /** Position in the feed. */
  index?: number;
  w: number;
  h: number;
  textStyle?: StyleProp<ViewStyle>;
  /** Called instead of opening the link if the shopper taps the card outside its button. */
  onFeedItemPress?: () => void;
};

/** A picture or video as wide as the screen, with some text and a button on it. */
export function FeedCard({ componentId, eyebrowText, headlineText, link, media, index = 0, w, h, ...props }: Props) {
  const isMediaOnly = !eyebrowText && !headlineText && !link?.text;
  const label = [eyebrowText, headlineText, link?.text].map((text) => text?.toLowerCase() ?? '').join(', ');
  const open = () => sendFeedLink(link);
  const background = (
    <CardBackgroundMedia
      componentId={componentId}
      width={w}
      height={h}
      imageSrc={media?.bgImg}
      videoUrl={media?.videoUrl}
      muted={media?.muted}
      paused={media?.paused}
      repeat={media?.repeat}
      enableAudioControls={media?.enableAudioControls}
      index={index}
      mediaOnly={isMediaOnly}
    />
  );
  // The tappable area covers the picture, but leaves out the controls of a video. Only cards without text show these
  // controls.
  const pressArea = (
    <Touchable
      role="link"
      aria-label={isMediaOnly ? link?.title || label : label}
      style={StyleSheet.absoluteFill}
      onPress={props.onFeedItemPress ?? open}
    />
  );
  if (isMediaOnly)
    return (
      <View style={[styles.card, { width: w, height: h }]}>
        {pressArea}
        <View style={!media?.videoUrl && styles.untouched}>{background}</View>
      </View>
    );
  return (
    <View style={[styles.card, { width: w, height: h }]}>
      {background}
      <View style={styles.scrim} />
      {pressArea}
      <View style={[styles.content, props.textStyle]}>
        <View aria-hidden style={styles.untouched}>
          {Boolean(eyebrowText) && <DiscoverEyebrowText text={eyebrowText ?? ''} cutoffTitleAt={40} />}
          {Boolean(headlineText) && <DiscoverHeadlineText>{headlineText}</DiscoverHeadlineText>}
        </View>
        {Boolean(link?.text) && <DiscoverButton title={link?.text ?? ''} cutoffTitleAt={30} onButtonPress={open} />}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  /** The white text needs a dark background until the picture is loaded. */
  card: { overflow: 'hidden', backgroundColor: palette.grey },
  untouched: { pointerEvents: 'none' },
  scrim: { ...StyleSheet.absoluteFill, backgroundColor: palette.black, opacity: 0.25, pointerEvents: 'none' },
  content: { ...StyleSheet.absoluteFill, padding: 32, justifyContent: 'flex-end', pointerEvents: 'box-none' },
});
