import { type ComponentType, useEffect, useState } from 'react';
import { type ImageProps, Image as PlainImage } from 'react-native';
import { toPhoneUrl } from '@/platform/device/phoneUrls';

const maxRetryDelay = 30_000;

function toPhoneSource(source: ImageProps['source']): ImageProps['source'] {
  const isAddress = typeof source === 'object' && 'uri' in source && source.uri !== undefined;
  return isAddress ? { ...source, uri: toPhoneUrl(source.uri) } : source;
}

/**
 * Returns an image component that loads a failed image again and again, because the app gets no event when the
 * connection is back.
 */
export const withRetries = (Picture: ComponentType<ImageProps>) =>
  function PersistentImage({ source, onLoad, onError, ...props }: ImageProps) {
    const [failures, setFailures] = useState(0);
    const [attempt, setAttempt] = useState(0);
    useEffect(() => {
      if (!failures) return;
      const timer = setTimeout(() => setAttempt((count) => count + 1), Math.min(1000 * 2 ** failures, maxRetryDelay));
      return () => clearTimeout(timer);
    }, [failures]);
    return (
      <Picture
        {...props}
        source={toPhoneSource(source)}
        key={attempt}
        onLoad={(event) => {
          setFailures(0);
          onLoad?.(event);
        }}
        onError={(event) => {
          setFailures((count) => count + 1);
          onError?.(event);
        }}
      />
    );
  };

export const Image = withRetries(PlainImage);
