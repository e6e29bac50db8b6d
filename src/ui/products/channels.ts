type ProductChannels = { channels?: readonly string[] };

/** Returns true if the product is for members of the loyalty programme, no matter whether the shopper is one. */
export const isMemberExclusive = ({ channels = [] }: ProductChannels) => channels.includes('MEMBER_EXCLUSIVE');

/** Returns true if the product shows the loyalty programme's badge, which only members see. */
export const isGoldLoopProduct = ({ channels = [] }: ProductChannels, loyaltyCustomer = false) =>
  loyaltyCustomer && channels.includes('APP_EXCLUSIVE');
