import type { VellsClient } from '@/core/client';
import { credentialStore } from '@/core/credentialStore';
import { path } from '../operation';

export const amaHeaders = (client: VellsClient) => client.userAmaRequestHeaders();

/** India's services name members by their ids. The phone keeps the last member's, which is no business of a guest. */
export const customerOf = async (client: VellsClient) =>
  (!client.isGuestUser() && (await credentialStore.getCustomerId())) || client.getUserRequestPath();

export const memberUrl = async (client: VellsClient) => client.getVellUrl() + path`/users/${await customerOf(client)}`;
