/** Names of fields, with the fields of a record in braces: "lineItems{label amount} total". */
export type Fields = string;

export type AgreedFields = {
  query?: Fields;
  body?: Fields;
  /** "" means that the reply has no body. If `query`, `body` or `answer` is absent, that part can have any fields. */
  answer?: Fields;
};

export const addressFields =
  'id firstName lastName full_name companyName addressName c_addressName line1 line2 town postalCode phone email ' +
  'region{isocode isocodeShort name country countryIso deliveryCode} country{isocode isocode3 name} defaultAddress visibleInAddressBook ' +
  'avsVerified commercial shippingAddress billingAddress cnC cnCVendorCode storeId';

const sitePath = '/vma/commerce/v1/[^/]+';
const consumersPath = '/mule/vma/consumer/v1/[^/]+/users';
const loyaltyPath = '/mule/vma/vka-loyalty/v1';
const indianPath = '/omni-ecom-(cnsmr|mobile)-exp-api/v1/VellIN';
const quizPath = '/mule/nextgen/vk[ae]-loyalty/v1/loyalty-vk[ae]/quiz/user';

const tokenFields = 'access_token refresh_token';
const stockFields = 'stock{stockLevel stockLevelStatus asnQty asnDate}';
const productTileFields =
  'code name colorName colorGroup preferredCategory department price images galleryList variantOptions merchantBadge ' +
  'promotionalBadge comingSoon soldOutForever preOrder giftCardType channels customizable';
const productListFields = (product: Fields, value: Fields) =>
  `products{${product}} pagination{currentPage totalPages totalResults sort} sorts{code name selected} ` +
  `facets{code name priority category values{name count selected query{query{value}}${value}}} ` +
  'breadcrumbs{facetCode facetValueCode} currentQuery{url query{value}} categoryCode categoryName keywordRedirectUrl';
const productFields =
  'code baseProduct name description colorName department itemType url price productType{code productSizeType} sizeGuide ' +
  'maxOrderQuantity merchantBadge promotionalBadge purchasable preOrder preOrderShipDate backOrder comingSoon ' +
  'soldOutForever channels crossSellProductUrl crossSellSizeGroup pdpCmsAppContentId1 vkcoBreadcrumbs giftCardType ' +
  `variantOptions{code upc displaySizeDescription ${stockFields}} variantSize variantWaist variantLength classifications ` +
  'galleryImageList averageOverallRatings';
const storeFields =
  'storeId storeName distance latitude longitude addLine1 addLine2 city postcode country hrsOfOperation';
const memberFields =
  'uid displayUid customerId firstName lastName phoneNumber student graduationYear country language currency preferences ' +
  'loyaltyCustomer loyaltyID loyaltyProfile onBoarded defaultAddress savedSizes';
const listParameters = 'query sort currentPage pageSize fields enableGrouping';
const trendContract = { query: '', body: 'country_code brand locale' };

/** The agreed fields of requests and replies about members, products and stores. `contract.ts` checks them. */
export const serviceContract: Record<string, AgreedFields> = {
  'POST .*/authorizationserver/oauth/token': {
    query: 'loyaltySystem',
    body:
      'username password client_id client_secret grant_type type refresh_token AlldaymergeRequired mergeToEcom crmId ' +
      'etoToken',
    answer: `${tokenFields} customerId`,
  },
  [`POST ${consumersPath}`]: { query: 'lang loyaltySystem', answer: `auth{${tokenFields}} customerId` },
  [`GET ${sitePath}/users/[^/]+`]: { query: 'fields loyaltySystem refresh', answer: memberFields },
  [`PATCH ${consumersPath}/[^/]+`]: { query: 'loyaltySystem', answer: '' },
  [`GET (${sitePath}|${indianPath})/users/[^/]+/addresses`]: { query: 'fields', answer: `addresses{${addressFields}}` },
  [`POST (${sitePath}|${indianPath})/users/[^/]+/addresses`]: { query: '', body: addressFields, answer: addressFields },
  [`PATCH (${sitePath}|${indianPath})/users/[^/]+/addresses/[^/]+`]: { query: '', body: addressFields, answer: '' },
  [`DELETE (${sitePath}|${indianPath})/users/[^/]+/addresses/[^/]+`]: { query: '', body: '', answer: '' },
  [`GET ${sitePath}/users/[^/]+/paymentdetails`]: { query: 'fields saved includeVenmo' },
  [`(PATCH|DELETE) ${sitePath}/users/[^/]+/paymentdetails/[^/]+`]: { query: '', answer: '' },
  'PUT .*/users/[^/]+/password': {
    query: 'oldPassword newPassword confirmedNewPassword userId',
    body: '',
    answer: '',
  },
  'POST .*/login/pw/request': { query: 'lang', body: 'email passwordResetUrl', answer: '' },
  'POST .*/login/pw/change': { query: '', body: 'login pwd checkPwd token', answer: '' },
  'POST /mule/vma/address/[^/]+/street-address': {
    query: 'relaxedMatchRequired',
    body: 'line1 line2 town postalCode region country{isocode iscocode3}',
    answer: 'avsVerified commercial recommendedAddresses{address{line1 line2 town region postalCode}}',
  },
  'GET .*/basestores/[^/]+': { query: 'fields' },
  'GET .*/countries/[^/]+': { query: '', answer: 'regions' },

  [`GET ${sitePath}/categories/[^/]+/products`]: {
    query: `${listParameters} lang`,
    answer: productListFields(productTileFields, ''),
  },
  'POST .*/products/search': {
    query: `${listParameters} lang`,
    body: '',
    answer: productListFields(productTileFields, ''),
  },
  'GET .*/getProductCategories': {
    query: `${listParameters} limit searchQuery`,
    answer: productListFields(
      'code name baseProduct galleryImageList swatches{purchasable imageUrl} price channels',
      ' code',
    ),
  },
  [`GET ${sitePath}/products/\\d+`]: { query: 'fields lang', answer: productFields },
  'GET .*/products/\\d+/swatchdata': { query: 'fields lang', answer: 'swatches swatchAvailabilities' },
  'GET .*/products/\\d+/reviews': { query: 'fields', answer: 'reviews' },
  'GET .*/products/productTypes': { query: 'lang', answer: 'code name productSizeType' },
  'GET .*/products/sizelist': { query: 'productTypeCode lang', answer: 'code name values' },
  'GET .*/products/suggestions': { query: 'term lang', answer: 'suggestions{value}' },
  'POST .*/mostsearched': trendContract,
  'POST .*/popularproducts': trendContract,
  '(GET|PUT) .*/notify(/[^/]+/)?': { query: 'email lang', body: '' },
  'GET /api/product-cat/.*': { query: 'country locale expand itemType', answer: 'id name' },
  'GET /api/inventory-acc/v1/vell/inventory': {
    query: 'countryCode itemId itemType location',
    answer: 'inventoryItems{sku quantityOnStock}',
  },
  'GET /api/inventory-acc/v1/vell/channel/inventory': { query: 'itemType itemId countryCode aggregationLevel' },
  [`GET ${sitePath}/storeInventory`]: {
    query: 'productCode storeId',
    answer: 'storeStockData{stockData{productCode stockData{itemId quantity status}}}',
  },
  'GET /mule/vma/store-locator/.*': {
    query: 'upc radius query latitude longitude',
    answer:
      `storeStockData{${storeFields} phone state isBopis isCurbsideAllowed isInstorePickupAllowed isShopByAppointment ` +
      'todaysHrsOfOperation stockData{productCode stockData{quantity}}}',
  },
  'GET .*/pickuplocation': {
    query: 'searchCriteria',
    answer: `cncLocatorData{${storeFields} storeType colissimoStoreType}`,
  },
  [`GET ${sitePath}/stores/[^/]+`]: {
    query: 'fields',
    answer:
      'storeId displayName geoPoint address weekOpeningHours todayOpeningHours bopisStore curbsidePickupAllowed ' +
      'isShopByAppointment',
  },
  [`GET ${consumersPath}/[^/]+/preferredStore`]: {
    query: '',
    answer: 'storeId displayName geoPoint address weekOpeningHours',
  },
  [`(PATCH|DELETE) ${consumersPath}/[^/]+/preferredStore/[^/]+`]: { query: '', body: '', answer: '' },

  [`GET ${consumersPath}/[^/]+/favorites`]: {
    query: 'refreshCart includePC9 lang favoriteId',
    answer: 'entries{product}',
  },
  [`POST ${consumersPath}/.*/favorites/add/.*`]: { query: 'refreshCart favoriteId', body: '', answer: 'favoriteId' },
  [`POST ${consumersPath}/[^/]+/favorites/(merge|remove/[^/]+)`]: {
    query: 'refreshCart favoriteId',
    body: '',
    answer: '',
  },
  [`POST ${consumersPath}/.*/favorites/addtoCart`]: {
    query: 'refreshCart favoriteId',
    body: 'product{code}',
    answer: 'statusCode',
  },
  [`(POST|DELETE) ${consumersPath}/[^/]+/savedsize(/[^/]+)?`]: {
    query: '',
    body: 'productType{code} waist length size',
    answer: '',
  },
  [`POST ${consumersPath}/[^/]+/notification`]: { query: 'lang', answer: '' },
  'GET .*/promotions/promocarousel': { query: 'fields lang', answer: 'promotions' },
  'GET /mule/vma/cms/.*': {
    query: 'content_type locale include[] desc limit skip include_count query country',
    answer: 'entries',
  },

  [`PUT ${quizPath}`]: { query: '', body: '' },
  [`GET ${quizPath}/.*`]: { query: 'fields source' },
  [`PATCH ${quizPath}`]: {
    query: '',
    body: 'quiz_id country language hybris_user_id questions{id answers{id}}',
    answer: '',
  },
  [`GET ${loyaltyPath}/member/[^/]+/quiz/.*`]: { query: 'idType country language fields' },
  [`PATCH ${loyaltyPath}/member/[^/]+/quiz`]: {
    query: 'idType',
    body: 'quiz_id country language questions{id answers{id}}',
    answer: '',
  },
  [`GET ${loyaltyPath}/member(/[^/]+)?`]: { query: 'idType', answer: 'totalPoints consumerId createdAt' },
  [`PUT ${loyaltyPath}/member/[^/]+`]: { query: 'idType', answer: '' },
  [`GET ${loyaltyPath}/member/[^/]+/transactions`]: { query: 'idType q' },
  [`GET ${loyaltyPath}/benefit/search`]: { query: 'q' },
  [`GET ${loyaltyPath}/[^/]+/loyalty-coupons`]: { query: 'fields loyaltySystem hybrisId' },
  'POST .*/carts/[^/]+/loyalty/voucher/[^/]+': { query: 'refreshCart voucherCode loyaltySystem', body: '', answer: '' },
  'GET .*/loyalty-vka/userBenefits': {
    query: 'hybrisUserId email pageType pageId source preview loyaltySystem lang',
    answer: 'benefits',
  },
  'POST .*/loyalty-vka/sweepstakes/entries': {
    query: 'sweepstake_id loyaltySystem answer',
    body: 'sweepstake_id email source country language',
  },
  'POST .*/api/loyalty/points': { query: '', answer: '' },
  'GET .*/api/stores': { query: 'latitude longitude distance' },

  [`GET ${indianPath}/users/[^/]+/product-data`]: { query: 'allImages', answer: 'data' },
  [`(POST|DELETE) ${indianPath}/users/[^/]+/product-lists/[^/]+/items(/[^/]+)?`]: {
    query: '',
    body: 'priority productId public purchasedQuantity quantity type',
    answer: '',
  },
  'GET .*/deliveryAvailablity': { query: '', answer: 'delivery_codes{postal_code{state_code country_code}}' },
  'POST .*/Product-to-Product-IN': { query: '', body: 'products{id}' },
};
