type Sold = { channels?: readonly string[] };

/** For members of the loyalty programme, whoever is looking. */
export const isMemberExclusive = ({ channels = [] }: Sold) => channels.includes('MEMBER_EXCLUSIVE');

/** Wears the programme's badge, which only its members see. */
export const isGoldLoopProduct = ({ channels = [] }: Sold, loyaltyCustomer = false) =>
  loyaltyCustomer && channels.includes('APP_EXCLUSIVE');
