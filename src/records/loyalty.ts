export type RaffleQuestion = {
  headline_text?: string;
  question_text?: string;
  answer_text?: string[];
  /** Its place among the answers, from 1. */
  correct_answer?: string;
  button_text?: string;
};

export type Raffle = {
  step_1_entry?: { headline_text?: string; legal_text?: string; button_text?: string };
  step_2_question?: RaffleQuestion[];
  confirmation?: { headline_text?: string; confirmation_copy?: string };
};

/** What the loyalty programme offers a member now. */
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
      /** Of a raffle. */
      shared_content?: { raffle_content: Raffle[] };
    };
  }[];
};

/** Questions about tastes that a new member may answer. */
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

/** What European members can turn their coins into. */
export type AvailableCoupons = {
  totalPoints: number;
  loyaltyCoupons: { couponId: string; value: number; pointsRequired?: number }[];
};
