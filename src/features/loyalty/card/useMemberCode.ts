import { useEffect, useState } from 'react';
import { ignore } from '@/core/ignore';
import { vkeDataSource } from '@/data';
import { useAppSelector } from '@/store';

export type MemberCode = {
  /** How the country's tills identify a member: "CRM_ID" is a number in a barcode, "EMAIL" an address in a QR code. */
  kind: string;
  value: string;
  /** The image of the code. The server of the loyalty programme draws it. */
  picture?: string;
};

/**
 * Returns the code that identifies the member at the till, or undefined in countries without such a code. `picture` is
 * missing until the server has sent it.
 */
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

  // The signed-in member may have changed, so a picture that was drawn for another value is not used.
  return kind ? { kind, value, picture: drawn?.value === value ? drawn.picture : undefined } : undefined;
}
