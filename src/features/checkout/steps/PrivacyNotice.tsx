import { NotBuilt } from '@/ui/NotBuilt';

/** What Indian shoppers agree to when they order. */
export const PaymentPrivacyInfo = () => <NotBuilt name="PaymentPrivacyInfo" />;
