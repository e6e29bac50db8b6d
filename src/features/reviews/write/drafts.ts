import { rememberPerson } from '@/core/person';
import type { ReviewValues } from './review';

type Draft = { values: ReviewValues; photos: string[] };

const drafts = new Map<string, Draft & { isSamePerson: () => boolean }>();

/** What was written of a product and not sent: who has closed the form by mistake goes on with it, but nobody else. */
export function findDraft(code: string): Draft | undefined {
  const draft = drafts.get(code);
  return draft?.isSamePerson() ? draft : undefined;
}

export const keepDraft = (code: string, draft: Draft) =>
  void drafts.set(code, { ...draft, isSamePerson: rememberPerson() });

export const forgetDraft = (code: string) => drafts.delete(code);
