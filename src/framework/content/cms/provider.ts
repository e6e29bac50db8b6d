import type { Locator } from './locator';

/** Where a document has been published. */
export enum ContentManagementSystemEnvironment {
  DEV = 1,
  UAT = 2,
  NONE = 3,
  PROD = 4,
}

/** Written by editors: every field may be missing or of another kind. */
export type Instance = Readonly<Record<string, unknown>>;
export type Slot = Readonly<Record<string, unknown>> & { readonly instances?: unknown };
export type LiveSlot = Slot & { readonly instances: Instance[] };
export type SlotOptions = { locator: Locator };

/** What `ContentManagementSystem` asks of any provider. */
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
