import { isRecord } from '@/core/isRecord';
import { device } from '@/platform/device';
import { PixelRatio } from '@/platform/ui';
import type { MediaRecord } from '@/records/content';
import type { FeedMedia } from './feedItems';
import { CSCMS, getValidRecords } from './types';

type Media = Partial<MediaRecord>;

const screenWidth = () => device.screen().width;

/**
 * Returns the URL of a picture as wide as the screen. Editors enter some URLs with spaces and others already encoded,
 * so spaces are encoded and existing codes such as "%20" are kept.
 */
export const getPictureUrl = (imageBaseUrl: string) =>
  `${encodeURI(imageBaseUrl).replaceAll('%25', '%')}&wid=${PixelRatio.getPixelSizeForLayoutSize(screenWidth())}`;

/** Finds the first picture or video at any depth of a record, but not in lists. */
export function findMediaObj(value: unknown): Media | undefined {
  if (!isRecord(value)) return undefined;
  if (CSCMS.AEM_KEYS.some((key) => Object.hasOwn(value, key))) return value;
  for (const inner of Object.values(value)) {
    const media = findMediaObj(inner);
    if (media) return media;
  }
  return undefined;
}

/**
 * Returns the size of a picture or video on the screen. It is never wider than the original. Without an aspect ratio,
 * `h` is the height for the full width of the screen, even if `w` is smaller.
 */
export function calculateMediaDimensions({ pxWidth = 0, pxLength = 0, aspectRatioWidth, aspectRatioLength }: Media) {
  const w = Math.min(pxWidth, screenWidth());
  if (aspectRatioWidth && aspectRatioLength) return { w, h: (w * aspectRatioLength) / aspectRatioWidth };
  return { w, h: pxWidth ? (screenWidth() * pxLength) / pxWidth : 0 };
}

const getMediaSize = (media: Media, isConstrained: boolean) =>
  isConstrained ? calculateMediaDimensions(media) : { w: media.pxWidth ?? 0, h: media.pxLength ?? 0 };

export const resolveImageMedia = (media: Media, isConstrained = false): FeedMedia => getMediaSize(media, isConstrained);

/**
 * Selects the smallest video that is at least as wide as the screen, or else the largest one. The videos are sorted by
 * size.
 */
export function resolveVideoMedia(media: Media, isConstrained = false, enableAudioControls = false): FeedMedia {
  const videos = getValidRecords(media.adaptiveVideoSet);
  const video = videos.find(({ pxWidth }) => pxWidth && pxWidth >= screenWidth()) ?? videos.at(-1);
  if (!video) return { ...getMediaSize(media, false), enableAudioControls };
  const { pxWidth, pxLength, scene7VideoUrl: videoUrl } = video;
  const size = isConstrained ? calculateMediaDimensions({ ...media, pxWidth, pxLength }) : getMediaSize(media, false);
  return { ...size, enableAudioControls, videoUrl };
}

type Options = { constrainToAspectRatio?: boolean; enableAudioControls?: boolean };

export function resolveMedia(
  media: Media | undefined,
  { constrainToAspectRatio, enableAudioControls }: Options = {},
): FeedMedia | undefined {
  if (!media) return undefined;
  const resolved =
    media.displayFileType === 'VIDEO'
      ? resolveVideoMedia(media, constrainToAspectRatio, enableAudioControls)
      : resolveImageMedia(media, constrainToAspectRatio);
  return media.imageBaseUrl ? { ...resolved, bgImg: getPictureUrl(media.imageBaseUrl) } : resolved;
}
