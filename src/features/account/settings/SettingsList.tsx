import type { ReactNode } from 'react';
import { type TextKey, useTr } from '@/i18n';
import { SettingsRow } from '@/ui/controls';

export type Setting = {
  label: TextKey;
  automationId: string;
  onPress: () => unknown;
  isHidden?: boolean;
  disabled?: boolean;
  optionalElement?: ReactNode;
};

export function SettingsList({ settings }: { settings: Setting[] }) {
  const tr = useTr();
  return settings
    .filter(({ isHidden }) => !isHidden)
    .map(({ label, isHidden, ...row }) => <SettingsRow key={label} {...row} label={tr.string(label).toUpperCase()} />);
}
