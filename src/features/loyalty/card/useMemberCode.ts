import { useEffect, useState } from 'react';
import { vkeDataSource } from '@/data';
import { useAppSelector } from '@/store';

/** By what the country's tills know a member: a number in bars, or an address in a square. */
export type CodeKind = 'CRM_ID' | 'EMAIL';

export type MemberCode = {
  kind: CodeKind;
  value: string;
  /** As the programme draws it. Without one the phone draws the same value itself. */
  picture?: string;
};

/** The code that a till scans to know the member. Nothing where the country has none. Who has just joined may wait for his. */
export function useMemberCode(): MemberCode | undefined {
  const kind = useAppSelector(({ baseStore }) => baseStore.data.loyaltyConsumerId);
  const { uid = '', loyaltyID = '' } = useAppSelector(({ user }) => user.data);
  const value = kind === 'CRM_ID' ? loyaltyID : uid;
  const isKnown = kind === 'CRM_ID' || kind === 'EMAIL';
  const [drawn, setDrawn] = useState<{ value: string; picture?: string }>();

  useEffect(() => {
    if (!isKnown || !value) return;
    let isWanted = true;
    const take = (picture?: string) => {
      if (isWanted) setDrawn({ value, picture });
    };
    vkeDataSource.profile.postQRCodeApiFactory({ ...(kind === 'CRM_ID' && { mode: 'EAN8' }), value: [value] }).then(
      ({ response }) => take(response?.[value] && `data:image/png;base64,${response[value]}`),
      () => take(),
    );
    return () => {
      isWanted = false;
    };
  }, [isKnown, kind, value]);

  // Nobody waits at a till for the programme's picture, nor sees the one of whoever was here before.
  return isKnown ? { kind, value, picture: drawn?.value === value ? drawn.picture : undefined } : undefined;
}
