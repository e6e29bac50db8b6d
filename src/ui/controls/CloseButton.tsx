import type { ComponentProps } from 'react';
import { SvgRes } from '@/design/resources';
import { trKeys, useTr } from '@/i18n';
import { Icon } from './Icon';

export function CloseButton(props: ComponentProps<typeof Icon>) {
  const tr = useTr();
  const label = tr.string(trKeys.ImageAltText.CLOSE_BUTTON);
  return <Icon SvgIcon={SvgRes.CloseDark} accessibilityLabel={label} {...props} />;
}
