import type { MemberBenefits, PreferenceQuiz } from '../../src/records/loyalty.ts';
import { type Offer, offers, titleOf } from '../catalogue/offers.ts';
import { countryOf } from '../countries.ts';
import { type Call, type Handler, refusal } from '../http/call.ts';
import { isRecord, requireArray } from '../http/fields.ts';
import { languageOf, translate } from '../languages/languages.ts';
import type { Member } from '../members/members.ts';
import { requireMember } from '../members/session.ts';

/** The member's personal vouchers that have not been used yet. */
export const readBenefits: Handler = (call): MemberBenefits => {
  const { profile, usedVouchers } = requireMember(call);
  const personalOffers = offers.filter(
    ({ onlyFor, voucher = '' }) => onlyFor === profile.uid && !usedVouchers.includes(voucher),
  );
  const language = languageOf(call.query);
  const country = countryOf(`vell${profile.country?.isocode}`);
  const picture = `${call.shop.origin}/pictures/editorials/denim-days.jpg`;
  const instructionsFor = ({ voucher }: Offer) => translate('Enter the code # in your bag. ', language, voucher);
  return {
    benefits: personalOffers.map((offer) => ({
      benefitDetails: { benefitId: offer.code, category: 'PROMO', promoGroupId: offer.voucher ?? '' },
      bannerContent: {
        title: translate('Just for you', language),
        eyebrow: titleOf(offer, country, language),
        headline: titleOf(offer, country, language),
        copy: instructionsFor(offer).trim(),
        benefit_name: offer.code,
        modal_content: `<p>${instructionsFor(offer)}${translate('Works once. Not valid on gift cards.', language)}</p>`,
        image_aem: { imageBaseUrl: `${picture}?` },
        image: { url: picture },
        cta_links: [{ link_url: 'vell://app/shop', link_text: translate('SHOP NOW', language) }],
      },
    })),
  };
};

/** Enters the member in a sweepstakes, but only once. `isFirst` is false for later attempts. */
function enterSweepstakesOnce(call: Call): { name: string; isFirst: boolean } {
  const { sweepstakes } = requireMember(call);
  const name = String(call.body.sweepstake_id ?? call.query.get('sweepstake_id') ?? '');
  if (!name) throw refusal('ValidationError', 'The field sweepstake_id is missing');
  const isFirst = !sweepstakes.includes(name);
  if (isFirst) sweepstakes.push(name);
  return { name, isFirst };
}

const enterSweepstakes: Handler = (call) =>
  enterSweepstakesOnce(call).isFirst ? { status: 'success' } : { status: 'failed', message: 'Max entries received' };

/** In Europe, sweepstakes are called raffles and belong to the list of benefits. */
export const enterRaffle: Handler = (call) => {
  const { name, isFirst } = enterSweepstakesOnce(call);
  return [{ [name]: isFirst ? 'SUCCESS' : 'NOT_ASSIGNED' }];
};

const quizQuestions = [
  { id: 'department', title: 'Who do you shop for?', answers: ['Men', 'Women', 'Kids'] },
  {
    id: 'shopping',
    title: 'How do you like to shop?',
    answers: [
      'New things first. Show me what has just arrived.',
      'Only the classics. Tell me when they are back.',
      'Good prices. Send me the sales.',
    ],
  },
  {
    id: 'denimfit',
    title: 'Which fits do you wear?',
    answers: ['MEN Slim', 'MEN Straight', 'MEN Relaxed', 'WOMEN Skinny', 'WOMEN Straight', 'WOMEN Wide'],
  },
];

function quizRecord({ quizAnswers }: Member, query: URLSearchParams): PreferenceQuiz {
  const language = languageOf(query);
  return {
    quiz_id: 'onboarding_quiz',
    title: translate('Make it yours', language),
    unanswered_count: quizQuestions.filter(({ id }) => !quizAnswers[id]?.length).length,
    questions: quizQuestions.map(({ id, title, answers }) => ({
      id,
      title: translate(title, language),
      text: translate(title, language),
      can_skip: true,
      answers: answers.map((text, i) => ({
        id: `${id}-${i + 1}`,
        text: translate(text, language),
        selected: !!quizAnswers[id]?.includes(`${id}-${i + 1}`),
      })),
    })),
  };
}

export const readQuiz: Handler = (call) => quizRecord(requireMember(call), call.query);

export const answerQuiz: Handler = (call) => {
  const member = requireMember(call);
  for (const { id, answers } of requireArray(call.body, 'questions').filter(isRecord)) {
    const quizQuestion = Array.isArray(answers) && quizQuestions.find((question) => question.id === id);
    if (quizQuestion)
      member.quizAnswers[quizQuestion.id] = answers.map((answer) => String(isRecord(answer) && answer.id));
  }
  return quizRecord(member, call.query);
};

export const loyaltyRoutes = {
  'GET /userBenefits': readBenefits,
  'POST /sweepstakes/entries': enterSweepstakes,
  'PUT /quiz/user': readQuiz,
  'PATCH /quiz/user': answerQuiz,
  'GET /quiz/user/:locale/:country/:user/onboarding_quiz': readQuiz,
};
