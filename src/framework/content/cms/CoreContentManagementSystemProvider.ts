import { isRecord } from '@/core/isRecord';
import { KLNetwork } from '@/core/network';
import { env } from '@/env';
import {
  ContentManagementSystemEnvironment,
  ContentManagementSystemProvider,
  type ContentProvider,
  type Instance,
  type LiveSlot,
  type ProviderConfiguration,
  type SlotOptions,
} from './provider';
import { currentInstances } from './schedule';
import { targetInstances } from './targeting';

type ContentResponse = { data: unknown };

function logAndRethrowError(error: unknown): never {
  console.warn(`CoreContentManagementSystemProvider\nError: ${error}`);
  throw error;
}

const getRecordField = (record: unknown, name: string) =>
  isRecord(record) && Object.hasOwn(record, name) && isRecord(record[name]) ? record[name] : undefined;

/** Fetches all content of a site in one document, and reads the slots from it. */
export class CoreContentManagementSystemProvider extends ContentManagementSystemProvider implements ContentProvider {
  readonly productionBaseEndpoint = env.app.keelServices.contentProduction;
  readonly developmentBaseEndpoint = env.app.keelServices.contentDevelopment;
  readonly network: KLNetwork;
  readonly cache = new Map<string, Promise<ContentResponse>>();

  readonly currentInstances = currentInstances;
  readonly targetInstances = targetInstances;

  constructor(configuration: ProviderConfiguration) {
    super(configuration);
    const isLive = this.environment === ContentManagementSystemEnvironment.PROD;
    this.network = new KLNetwork({ baseURL: isLive ? this.productionBaseEndpoint : this.developmentBaseEndpoint });
  }

  /** Caches the document for the lifetime of the provider. Failed requests are not cached. */
  pullContent(): Promise<ContentResponse> {
    const path = `/prod/property/${encodeURIComponent(this.propertyId)}/cms/${this.environment}.json`;
    const cachedRequest = this.cache.get(path);
    if (cachedRequest) return cachedRequest;
    const request = this.network.get<unknown>(path).catch((error: unknown) => {
      this.cache.delete(path);
      throw error;
    });
    this.cache.set(path, request);
    return request;
  }

  async contentForSlot(
    group: string,
    slot: string,
    identifier?: string,
    options?: SlotOptions,
  ): Promise<LiveSlot | null> {
    try {
      const { data } = await this.pullContent();
      const slotData = getRecordField(getRecordField(data, group), slot);
      if (!slotData) return null;
      // An instantiable slot has a list of instances for each identifier.
      const { instantiable, instances } = slotData;
      const list = instantiable && isRecord(instances) ? instances[identifier || ''] : instances;
      const current = this.currentInstances({ ...slotData, instances: list });
      const targets = isRecord(data) ? data._Targets : undefined;
      return { ...slotData, instances: await this.targetInstances(current, targets, options) };
    } catch (error) {
      return logAndRethrowError(error);
    }
  }

  async identifiersForSlot(group: string, slot: string): Promise<string[] | null> {
    try {
      const { data } = await this.pullContent();
      const slotData = getRecordField(getRecordField(data, group), slot);
      return slotData?.instantiable && isRecord(slotData.instances) ? Object.keys(slotData.instances) : null;
    } catch (error) {
      console.log(`Error getting identifiers for group ${group} slot ${slot}`, error);
      return null;
    }
  }

  /**
   * Returns all content of the group, including instances that are not scheduled for now or are targeted at other
   * phones.
   */
  async contentForGroup(group: string): Promise<Instance | undefined> {
    const { data } = await this.pullContent().catch(logAndRethrowError);
    return getRecordField(data, group);
  }
}
