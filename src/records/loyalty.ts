export type RaffleQuestion = {
  headline_text?: string;
  question_text?: string;
  answer_text?: string[];
  /** The number of the correct answer. The first answer has the number 1. */
  correct_answer?: string;
  button_text?: string;
};

export type Raffle = {
  step_1_entry?: { headline_text?: string; legal_text?: string; button_text?: string };
  step_2_question?: RaffleQuestion[];
  confirmation?: { headline_text?: string; confirmation_copy?: string };
};

/** The benefits that the loyalty programme currently offers a member. */
export type MemberBenefits = {
  benefits: {
    benefitDetails: { benefitId: string; category: string; promoGroupId: string };
    bannerContent: {
      title: string;
      eyebrow: string;
      headline: string;
      copy: string;
      benefit_name: string;
      modal_content: string;
      image_aem: { imageBaseUrl: string };
      image: { url: string };
      cta_links: { link_url: string; link_text: string }[];
      /** Only present for raffles. */
      shared_content?: { raffle_content: Raffle[] };
    };
  }[];
};

/** Optional questions about a new member's taste. */
export type PreferenceQuiz = {
  quiz_id: string;
  title: string;
  unanswered_count: number;
  questions: {
    id: string;
    title: string;
    text: string;
    can_skip: boolean;
    answers: { id: string; text: string; selected: boolean }[];
  }[];
};

/** The coupons that European members can get for their coins. */
export type AvailableCoupons = {
  totalPoints: number;
  loyaltyCoupons: { couponId: string; value: number; pointsRequired?: number }[];
};
