import { addPickupPoint, cartRoutes, pickupStoreRoutes, readCartInIndia } from './cart/routes.ts';
import { availabilityRoutes, reservationRoutes } from './cart/stock.ts';
import { afterpayPages, afterpayRoutes, paypalPages, paypalRoutes } from './checkout/approvals.ts';
import { cardRoutes, cardServiceRoutes } from './checkout/cards.ts';
import { giftCardRoutes } from './checkout/giftCards.ts';
import { afterpayEndRoutes, paymentEndRoutes } from './checkout/pages.ts';
import { applePayRoutes, googlePayRoutes, venmoRoutes } from './checkout/wallets.ts';
import { favouriteRoutes } from './favourites/favourites.ts';
import type { Mount } from './http/router.ts';
import { loyaltyRoutes } from './loyalty/loyalty.ts';
import { accountRoutes, changeUser } from './members/account.ts';
import { addressSiteRoutes, countryRoutes, streetRoutes } from './members/addressServices.ts';
import { consumerRoutes } from './members/consumer.ts';
import { mailingRoutes } from './members/mailing.ts';
import { passwordRoutes } from './members/passwords.ts';
import { issueToken, joinLoyalty, register, registerInIndia } from './members/signIn.ts';
import { indianOrderPages, orderPages, shopOrderPages } from './orders/pages.ts';
import { cancelRoutes, orderRoutes, orderServiceRoutes, returnServiceRoutes } from './orders/routes.ts';
import { preferredStoreRoutes } from './stores/preferredStore.ts';

const tokenRoutes = { 'POST /authorizationserver/oauth/token': issueToken, 'POST /api/login': joinLoyalty };
const commercePath = '/vma/commerce/v1';
const indianPath = '/omni-ecom-cnsmr-exp-api/v1';

const siteRoutes = {
  ...accountRoutes,
  ...passwordRoutes,
  ...countryRoutes,
  ...cartRoutes,
  ...reservationRoutes,
  ...cardRoutes,
  ...paypalRoutes,
  ...applePayRoutes,
  ...orderRoutes,
};

/** Services that depend on the shopper, for example for account, bag, payment and orders. */
export const shopperMounts: Mount[] = [
  { basePath: commercePath, routes: { ...tokenRoutes, ...availabilityRoutes, ...orderServiceRoutes } },
  { basePath: `${commercePath}/:site`, routes: siteRoutes },
  {
    basePath: '/mule/vma/consumer/v1/:site',
    routes: {
      ...consumerRoutes,
      ...favouriteRoutes,
      ...preferredStoreRoutes,
      'POST /users': register,
      'PATCH /users/:user': changeUser,
    },
  },
  { basePath: '/mule/vma/cart/:version/:site', routes: pickupStoreRoutes },
  { basePath: '/mule/vma/payment/:version/:site', routes: { ...giftCardRoutes, ...afterpayRoutes, ...venmoRoutes } },
  { basePath: '/mule/nextgen/payment/:version/:site', routes: googlePayRoutes },
  { basePath: '/mule/nextgen/vka-loyalty/:version/loyalty-vka', routes: loyaltyRoutes },
  { basePath: '/mule/vma/address/:version', routes: streetRoutes },
  { basePath: '/mule/vma/contactless-returns/:version', routes: returnServiceRoutes },
  { basePath: '/mule/vma/ccm/v1', routes: mailingRoutes },
  {
    basePath: '/rest/v2/:site',
    routes: { ...cancelRoutes, 'POST /users/:user/carts/:cart/addresses/delivery/add-cnc': addPickupPoint },
  },

  { basePath: indianPath, routes: { ...tokenRoutes, ...availabilityRoutes, ...orderServiceRoutes } },
  {
    basePath: `${indianPath}/:site`,
    routes: { ...siteRoutes, 'POST /users': registerInIndia, 'PATCH /users/:user': changeUser },
  },
  {
    basePath: '/omni-ecom-mobile-exp-api/v1/:site',
    routes: { ...accountRoutes, ...passwordRoutes, ...cartRoutes, 'GET /users/:user/carts/current': readCartInIndia },
  },

  { site: 'cards', routes: cardServiceRoutes },
  { site: 'paypal', routes: paypalPages },
  { site: 'afterpay', routes: afterpayPages },
  { site: 'shop', routes: { ...paymentEndRoutes, ...shopOrderPages } },
  { site: 'orders', routes: indianOrderPages },
  { routes: { ...afterpayEndRoutes, ...orderPages } },
  { site: 'addresses', routes: addressSiteRoutes },
];
