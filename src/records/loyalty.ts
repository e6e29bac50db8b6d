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
  loyaltyCoupons: { couponId: string; value: number; pointsRequired: number }[];
};
