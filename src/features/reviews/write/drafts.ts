import { ignore } from '@/core/ignore';
import { rememberPerson } from '@/core/person';
import { reviewDraft } from '@/core/storage';
import { emptyReview, type ReviewValues } from './review';

export type Draft = { values: ReviewValues; photos: string[] };

const drafts = new Map<string, Draft & { isSamePerson: () => boolean }>();

/**
 * What was written of a product and not sent: who has closed the form by mistake goes on with it, but nobody else. The
 * phone may have ended the app meanwhile, such as while he looked for a photo, and cleared away its copies of the others.
 */
export async function findDraft(code: string): Promise<Draft> {
  const draft = drafts.get(code);
  if (draft?.isSamePerson()) return draft;
  const last = await reviewDraft.get();
  return { values: { ...emptyReview, ...(last?.code === code && last.values) }, photos: [] };
}

export function keepDraft(code: string, draft: Draft) {
  drafts.set(code, { ...draft, isSamePerson: rememberPerson() });
  // A form that was only opened takes no other one's place.
  if (draft.values.review) reviewDraft.set({ code, values: draft.values }).catch(ignore);
}

export function forgetDraft(code: string) {
  drafts.delete(code);
  reviewDraft.remove().catch(ignore);
}
