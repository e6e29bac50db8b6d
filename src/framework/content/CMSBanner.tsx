import { type ReactNode, useState } from 'react';
import { isRecord } from '@/core/isRecord';
import { env } from '@/env';
import { links } from '@/platform/links';
import { Image, type StyleProp, View, type ViewStyle } from '@/platform/ui';
import { TouchableOpacityLink } from '../TouchableOpacityLink';
import type { Instance } from './cms/provider';
import type { CMSData } from './withCMSProvider';

export type CMSBannerProps = {
  /**
   * Called when a banner with a link is pressed, whatever the format of the link. Without this handler, the banner
   * opens the link if its scheme is allowed.
   */
  onPress?: (instance: Instance) => void;
  /** Defaults to the width of the container. */
  imageWidth?: number;
  /** Defaults to the height that keeps the picture's aspect ratio. */
  imageHeight?: number;
  getAccessibilityLabel?: (instance: Instance) => string;
  /** Lets screen readers also read pictures without a link. */
  accessible?: boolean;
  imageContainerStyle?: StyleProp<ViewStyle>;
  style?: StyleProp<ViewStyle>;
};

type RenderInstance = (instance: Instance, index: number) => ReactNode;

const getNonEmptyText = (value: unknown) => (typeof value === 'string' && value ? value : undefined);

function getPicture(instance: Instance) {
  const record = instance['Retina-Image'] ?? instance.Image;
  const uri = isRecord(record) && getNonEmptyText(record.path);
  return isRecord(record) && uri ? { uri, width: Number(record.width), height: Number(record.height) } : undefined;
}

/** Links from the CMS may open web pages, e-mails, phone calls and the app itself, but no other schemes. */
function isAllowedLink(link: string) {
  const schemes = ['https:', 'http:', 'mailto:', 'tel:', `${env.app.urlScheme}:`];
  return URL.canParse(link) && schemes.includes(new URL(link).protocol);
}

const openLink = (link: string) =>
  links.open(link).catch(() => {
    console.log('Unable to open link', link);
  });

/** Renders the banners of a CMS slot as pictures, with their links. `children` is a function that arranges them. */
export function CMSBanner({
  cmsData,
  children,
  style,
  onPress,
  ...props
}: CMSBannerProps & CMSData & { children: (instances: Instance[], renderInstance: RenderInstance) => ReactNode }) {
  const [containerWidth, setContainerWidth] = useState(0);
  if (!Array.isArray(cmsData?.instances)) return null;

  const renderInstance: RenderInstance = (instance, index) => {
    const picture = getPicture(instance);
    const link = getNonEmptyText(instance.Link);
    const isLink = link !== undefined && (onPress !== undefined || isAllowedLink(link));
    const width = props.imageWidth || containerWidth;
    const ownHeight = picture?.width && picture.height ? (width * picture.height) / picture.width : 0;
    const height = typeof props.imageHeight === 'number' ? props.imageHeight : ownHeight || containerWidth;
    const image = (
      <Image
        source={{ uri: picture?.uri }}
        accessible={isLink || props.accessible}
        accessibilityLabel={props.getAccessibilityLabel?.(instance) ?? getNonEmptyText(instance.Title)}
        resizeMode="contain"
        style={{ width, height }}
      />
    );
    return (
      <View
        key={index}
        onLayout={({ nativeEvent }) => setContainerWidth(nativeEvent.layout.width)}
        style={props.imageContainerStyle}
      >
        {isLink ? (
          <TouchableOpacityLink href={link} onPress={() => (onPress ? onPress(instance) : openLink(link))}>
            {image}
          </TouchableOpacityLink>
        ) : (
          image
        )}
      </View>
    );
  };
  return <View style={style}>{children(cmsData.instances.filter(getPicture), renderInstance)}</View>;
}
