import type { ReactNode } from 'react';
import { type TextKey, useTr } from '@/i18n';
import { SettingsRow } from '@/ui/controls';
import { showsUnfinished } from './showsUnfinished';

export type Setting = {
  label: TextKey;
  automationId: string;
  onPress: () => unknown;
  isHidden?: boolean;
  /** The screen behind it is still missing. */
  isNotBuilt?: boolean;
  disabled?: boolean;
  optionalElement?: ReactNode;
};

const isShown = ({ isHidden, isNotBuilt }: Setting) => !isHidden && (showsUnfinished || !isNotBuilt);

export function SettingsList({ settings }: { settings: Setting[] }) {
  const tr = useTr();
  return settings
    .filter(isShown)
    .map(({ label, isHidden, isNotBuilt, ...row }) => (
      <SettingsRow key={label} {...row} label={tr.string(label).toUpperCase()} />
    ));
}
