import { Locator } from './locator';
import type { ContentProvider } from './provider';

/**
 * The entry point for CMS content. Several objects of this class may share a provider, but each has its own location
 * settings.
 */
export class ContentManagementSystem {
  readonly provider: ContentProvider;
  readonly locator = new Locator();

  constructor(provider: ContentProvider) {
    this.provider = provider;
  }

  set shouldPromptForGelolocationPermission(isOn: boolean) {
    this.locator.shouldPromptForGelolocationPermission = isOn;
  }

  set shouldFallbackToGeoIP(isOn: boolean) {
    this.locator.shouldFallbackToGeoIP = isOn;
  }

  contentForSlot(group: string, slot: string, identifier?: string) {
    return this.provider.contentForSlot(group, slot, identifier, { locator: this.locator });
  }

  contentForGroup(group: string) {
    return this.provider.contentForGroup(group);
  }

  identifiersForSlot(group: string, slot: string) {
    return this.provider.identifiersForSlot(group, slot);
  }

  log(group: string, slot: string, identifier?: string) {
    const last = identifier ? `\n identifier: ${identifier}` : '';
    const text = `%cContentManagementSystem\n%c group: ${group}\n slot: ${slot}${last}`;
    console.log(text, 'color: blue', 'color: grey');
  }
}
