import { useEffect, useState } from 'react';
import { ignore } from '@/core/ignore';
import { vkeDataSource } from '@/data';
import { useAppSelector } from '@/store';

export type MemberCode = {
  /** By what the country's tills know a member: "CRM_ID", a number in bars, or "EMAIL", an address in a square. */
  kind: string;
  value: string;
  /** As the programme draws it. The phone can't: tills read no other code. */
  picture?: string;
};

/** The code that a till scans to know the member. Nothing where the country has none. Who has just joined may wait for his. */
export function useMemberCode(): MemberCode | undefined {
  const kind = useAppSelector(({ baseStore }) => baseStore.data.loyaltyConsumerId);
  const { uid = '', loyaltyID = '' } = useAppSelector(({ user }) => user.data);
  const value = kind === 'CRM_ID' ? loyaltyID : uid;
  const [drawn, setDrawn] = useState<{ value: string; picture?: string }>();

  useEffect(() => {
    if (!kind || !value) return;
    let isWanted = true;
    vkeDataSource.profile
      .postQRCodeApiFactory({ ...(kind === 'CRM_ID' && { mode: 'EAN8' }), value: [value] })
      .then(({ response }) => {
        const picture = response?.[value] && `data:image/png;base64,${response[value]}`;
        if (isWanted) setDrawn({ value, picture });
      }, ignore);
    return () => {
      isWanted = false;
    };
  }, [kind, value]);

  // Nobody sees the picture of whoever was here before.
  return kind ? { kind, value, picture: drawn?.value === value ? drawn.picture : undefined } : undefined;
}
