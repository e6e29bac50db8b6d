import { type ComponentType, useEffect, useEffectEvent, useState } from 'react';
import { ContentManagementSystem } from './cms/ContentManagementSystem';
import type { ContentProvider, LiveSlot } from './cms/provider';

export type CMSData = { cmsData: LiveSlot | null };

type SlotProps = {
  cmsProviderManagementConfig: ContentProvider;
  cmsProviderGroup: string;
  cmsProviderSlot: string;
  cmsProviderIdentifier?: string;
};

/**
 * Passes the content of a slot to a component as `cmsData`. The slot is read only once, on mount. `cmsData` is null
 * until the content has arrived, and also if the request fails.
 */
export function withCMSProvider<Props extends object>(Component: ComponentType<Props & CMSData>) {
  return function CommerceProvider(props: Props & SlotProps) {
    const [cmsData, setCmsData] = useState<LiveSlot | null>(null);
    const fetchData = useEffectEvent(async () => {
      const { cmsProviderGroup: group, cmsProviderSlot: slot, cmsProviderIdentifier: identifier } = props;
      try {
        const system = new ContentManagementSystem(props.cmsProviderManagementConfig);
        setCmsData(await system.contentForSlot(group, slot, identifier));
      } catch (error) {
        console.warn(`Error fetching content for slot ${[group, slot, identifier].join(', ')}`, error);
      }
    });
    useEffect(() => void fetchData(), []);
    return <Component {...props} cmsData={cmsData} />;
  };
}
