import type { VellsClient } from '@/core/client';
import { credentialStore } from '@/core/credentialStore';
import { path } from '../operation';

export const amaHeaders = (client: VellsClient) => client.userAmaRequestHeaders();

/**
 * India's services identify members by customer id. The phone keeps the last member's id, which must not be sent for a
 * guest.
 */
export const getShopperId = async (client: VellsClient) =>
  (!client.isGuestUser() && (await credentialStore.getCustomerId())) || client.getUserRequestPath();

export const memberUrl = async (client: VellsClient) =>
  client.getVellUrl() + path`/users/${await getShopperId(client)}`;
