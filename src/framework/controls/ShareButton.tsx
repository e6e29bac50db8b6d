import type { ReactNode } from 'react';
import { translationKeys, useTr } from '@/i18n';
import { clipboard, type ShareContent, type ShareOptions, share } from '@/platform/dialogs';
import { Image, type ImageStyle, type StyleProp, TouchableOpacity } from '@/platform/ui';
import { Alert } from '../Alert';
import { pictures } from '../pictures';

type Props = {
  content: ShareContent;
  options?: ShareOptions;
  renderShareIcon?: () => ReactNode;
  style?: StyleProp<ImageStyle>;
};

const unsupportedMessage = 'Share is not supported in this browser';

export function ShareButton({ content, options, renderShareIcon, style }: Props) {
  const tr = useTr();
  const { text, copied, notCopied, notSupported } = translationKeys.keel.shareButton;

  async function copyInstead() {
    if (!('url' in content)) return tr.string(notSupported);
    const isCopied = await clipboard.set(content.url).catch(() => false);
    return isCopied ? `${tr.string(copied)}: ${content.url}` : tr.string(notCopied);
  }

  const press = () =>
    share(content, options).catch(async (error: unknown) => {
      if (error instanceof Error && error.message === unsupportedMessage) Alert.alert(await copyInstead());
    });

  return (
    <TouchableOpacity accessibilityLabel={tr.string(text)} accessibilityRole="button" hitSlop={12} onPress={press}>
      {renderShareIcon ? renderShareIcon() : <Image source={pictures.share} style={[iconStyle, style]} />}
    </TouchableOpacity>
  );
}

const iconStyle = { width: 19, height: 23, resizeMode: 'contain' } as const;
