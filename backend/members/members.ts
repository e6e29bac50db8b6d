import { randomUUID } from 'node:crypto';
import type { Address } from '../../src/records/address.ts';
import type { PointsTransaction } from '../../src/records/europe.ts';
import type { PaymentInfo } from '../../src/records/payment.ts';
import type { SavedSize, User } from '../../src/records/user.ts';
import { day } from '../clock.ts';
import { type CountryCode, countries, countryRecord, currencyRecord } from '../countries.ts';
import { translate } from '../languages/languages.ts';

export type Profile = Omit<User, 'addresses' | 'defaultAddress' | 'savedSizes' | 'name'>;

export type Member = {
  /** Never changes, unlike the e-mail address. */
  id: string;
  password: string;
  formerPasswords: string[];
  locked: boolean;
  profile: Profile;
  addresses: Address[];
  payments: PaymentInfo[];
  sizes: SavedSize[];
  preferredStore?: string;
  usedVouchers: string[];
  /** The names of the sweepstakes that the member has entered. */
  sweepstakes: string[];
  /** The transactions in which a European member has earned coins. */
  earnedCoins: PointsTransaction[];
  quizAnswers: Record<string, string[]>;
};

/** The fields of a new member's profile that depend on the country. */
export const countryFields = (code: CountryCode) => ({
  country: countryRecord(code),
  currency: currencyRecord(code),
  language: { isocode: 'en' },
});

export type NewMember = { uid: string; password: string; firstName: string; lastName: string } & Partial<Profile>;

export const createMemberRecord = ({ password, ...profile }: NewMember, id: string = randomUUID()): Member => ({
  id,
  password,
  formerPasswords: [],
  locked: false,
  profile: {
    displayUid: profile.uid,
    customerId: id,
    preferences: { hybris_user_id: id },
    loyaltyCustomer: false,
    loyaltyProfile: {},
    onBoarded: false,
    optIn: false,
    ...profile,
  },
  addresses: [],
  payments: [],
  sizes: [],
  usedVouchers: [],
  sweepstakes: [],
  earnedCoins: [],
  quizAnswers: {},
});

/**
 * Returns the reason for a coin transaction for each language of each country, with keys such as "fr_BE". Only German
 * and French are translated. The key "en" has the English text.
 */
export const translateCoinReason = (reason: string): PointsTransaction['benefit']['description'] =>
  Object.fromEntries([
    ['en', reason],
    ...Object.entries(countries).flatMap(([country, { languages }]) =>
      languages.map((language) => [`${language}_${country}`, translate(reason, language)]),
    ),
  ]);

/** Adds coins, but only once for each `id`. They expire after a year. */
export function earnCoins({ earnedCoins }: Member, id: string, points: number, now: number, reason: string) {
  if (points <= 0 || earnedCoins.some(({ benefit }) => benefit.id === id)) return;
  const [date, expiryDate] = [now, now + 365 * day].map((time) => new Date(time).toISOString());
  const benefit = { id, pointsFixed: points, description: translateCoinReason(reason) };
  earnedCoins.push({ points, date: date ?? '', expiryDate, benefit });
}

export class Members {
  #all: Member[];

  constructor(members: Member[]) {
    this.#all = members;
  }

  /** Takes an e-mail address in upper or lower case, or a customer id. */
  find(name: unknown): Member | undefined {
    const emailOrId = String(name).toLowerCase();
    return this.#all.find(({ id, profile }) => id === emailOrId || profile.uid.toLowerCase() === emailOrId);
  }

  add(member: Member) {
    this.#all.push(member);
  }

  remove(member: Member) {
    this.#all = this.#all.filter((other) => other !== member);
  }
}
