import { Image, View } from '@/platform/ui';
import { Video } from '@/ui/video';

type Props = {
  componentId: string;
  width: number;
  height: number;
  imageSrc?: string;
  videoUrl?: string;
  /** The position in the feed. The feed uses it to play only one video at a time. */
  index?: number;
  /** No text covers the media, so a video can show its controls. */
  mediaOnly?: boolean;
  enableAudioControls?: boolean;
  muted?: boolean;
  paused?: boolean;
  repeat?: boolean;
};

export function CardBackgroundMedia({ componentId, width, height, imageSrc, videoUrl, index, ...props }: Props) {
  const { mediaOnly, enableAudioControls = false, muted = true, paused = false, repeat = true } = props;
  if (videoUrl)
    return (
      <View style={{ width, height }}>
        <Video
          componentId={componentId}
          source={{ uri: videoUrl }}
          poster={imageSrc}
          videoIndex={index}
          controls={mediaOnly}
          enableAudioControls={enableAudioControls}
          muted={muted}
          paused={paused}
          repeat={repeat}
          resizeMode="cover"
          videoStyle={{ minWidth: width, minHeight: height }}
          hideNativeControls
        />
      </View>
    );
  return imageSrc ? (
    <Image source={{ uri: imageSrc }} resizeMode="cover" accessible={false} style={{ width, height }} />
  ) : null;
}
