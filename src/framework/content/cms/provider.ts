import type { Locator } from './locator';

/** The numbers are part of the URL of the CMS document. */
export enum ContentManagementSystemEnvironment {
  DEV = 1,
  UAT = 2,
  NONE = 3,
  PROD = 4,
}

/** A piece of content. Editors have entered it, so every field may be missing or have an unexpected type. */
export type Instance = Readonly<Record<string, unknown>>;
export type Slot = Readonly<Record<string, unknown>> & { readonly instances?: unknown };
export type LiveSlot = Slot & { readonly instances: Instance[] };
export type SlotOptions = { locator: Locator };

/** The methods that `ContentManagementSystem` calls. */
export type ContentProvider = {
  contentForSlot(group: string, slot: string, identifier?: string, options?: SlotOptions): Promise<LiveSlot | null>;
  contentForGroup(group: string): Promise<Instance | undefined>;
  identifiersForSlot(group: string, slot: string): Promise<string[] | null>;
};

export type ProviderConfiguration = {
  propertyId: string | number;
  environment: ContentManagementSystemEnvironment;
};

export class ContentManagementSystemProvider {
  readonly propertyId: string | number;
  readonly environment: ContentManagementSystemEnvironment;

  constructor({ propertyId, environment }: ProviderConfiguration) {
    this.propertyId = propertyId;
    this.environment = environment;
  }
}
