import isMatch from 'lodash/isMatch';
import pick from 'lodash/pick';
import type { VellsClient } from '@/core/client';
import type { PickupLocation, PickupLocations } from '@/records/store';
import { cartPath, createBagCheck } from './cart';
import { combineFactories, operation, userHeaders } from './operation';

const getPickupServiceUrl = (client: VellsClient) => `${client.apiConfig.vellsApiScanUrl}/${client.getBaseSiteID()}`;

/** Fetches the parcel shops near a place. */
export const fetchPickUpLocationApiFactory = operation<
  [search: { searchCriteria: string }],
  PickupLocations,
  PickupLocation[]
>({
  method: 'get',
  url: (client) => `${getPickupServiceUrl(client)}/pickuplocation`,
  query: (_client, search) => search,
  headers: userHeaders,
  allowedStatuses: [200],
  read: ({ cncLocatorData = [] }) => cncLocatorData,
});

export const cncDataSourceFactory = combineFactories({ fetchPickUpLocation: fetchPickUpLocationApiFactory });

/** Sets a parcel shop as the delivery address. */
export const postPickUpLocationApiFactory = operation<[contact: object], unknown>({
  method: 'post',
  expects: 'anything',
  url: async (client) =>
    `${getPickupServiceUrl(client)}${await cartPath(client, 'current')}/addresses/delivery/add-cnc`,
  headers: async (client) => ({
    ...(await userHeaders(client)),
    Authorization: `Bearer ${client.getHybrisAccessToken()}`,
  }),
  body: (_client, contact) => contact,
  recoverLostAnswer: createBagCheck(({ deliveryAddress = {} }, contact) =>
    isMatch(deliveryAddress, pick(contact, ['storeId', 'firstName', 'lastName', 'phone', 'email'])),
  ),
  allowedStatuses: [200],
});

export const pickupContactInfoSourceFactory = combineFactories({ PostPickUpLocation: postPickUpLocationApiFactory });
