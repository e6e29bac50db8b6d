import { useEffect, useState } from 'react';
import { ignore } from '@/core/ignore';
import { isRecord } from '@/core/isRecord';
import { createStoredData } from '@/core/storage';
import { bazaarvoice } from '@/data/reviews';
import { useAppSelector } from '@/store';

export const ReviewHelpfulnessVote = { POSITIVE: 'positive', NEGATIVE: 'negative' } as const;
export type ReviewHelpfulnessVote = (typeof ReviewHelpfulnessVote)[keyof typeof ReviewHelpfulnessVote];

/** The votes of a shopper, by review id. */
type Votes = Readonly<Record<string, ReviewHelpfulnessVote>>;
type ReportedReviews = Readonly<Record<string, true>>;

const isVotes = (data: unknown): data is Votes => isRecord(data);
const isReports = (data: unknown): data is ReportedReviews => isRecord(data);

/**
 * The phone stores the votes of each member separately, and those of all guests together. The extra "}" is intentional,
 * because older versions have stored their data under this key.
 */
const getVoteStorage = (uid: string) => createStoredData(`REVIEW_HELPFUL_FEEDBACK__${uid}}`, isVotes);
const getReportStorage = (uid: string) => createStoredData(`REVIEW_INAPPROPRIATE_FEEDBACK__${uid}}`, isReports);

/**
 * The shopper's votes and reports on reviews. The phone stores them, so that the shopper can vote on and report each
 * review only once.
 */
export function useVotes() {
  const uid = useAppSelector(({ user }) => user.data.uid ?? '');
  const [votes, setVotes] = useState<Votes>({});
  const [reports, setReports] = useState<ReportedReviews>({});
  /** Votes and reports that the loaded counts do not include yet. */
  const [added, setAdded] = useState<ReadonlySet<string>>(new Set());

  useEffect(() => {
    let isWanted = true;
    Promise.all([getVoteStorage(uid).get(), getReportStorage(uid).get()]).then(
      ([savedVotes = {}, savedReports = {}]) => {
        if (!isWanted) return;
        setVotes(savedVotes);
        setReports(savedReports);
      },
      ignore,
    );
    return () => {
      isWanted = false;
    };
  }, [uid]);

  const countFeedback = (id: string, feedback: string) => setAdded(new Set([...added, `${feedback} ${id}`]));
  const getAddedCount = (id: string, feedback: string) => (added.has(`${feedback} ${id}`) ? 1 : 0);
  return {
    getFeedback: (id: string) => ({
      vote: votes[id],
      isReported: reports[id] === true,
      added: {
        positive: getAddedCount(id, 'positive'),
        negative: getAddedCount(id, 'negative'),
        inappropriate: getAddedCount(id, 'report'),
      },
    }),
    vote(id: string, vote: ReviewHelpfulnessVote) {
      if (votes[id]) return;
      const newVotes = { ...votes, [id]: vote };
      setVotes(newVotes);
      countFeedback(id, vote);
      void getVoteStorage(uid).set(newVotes);
      bazaarvoice.submitFeedback({ contentId: id, feedbackType: 'helpfulness', vote }).catch(ignore);
    },
    report(id: string) {
      if (reports[id]) return;
      const newReports = { ...reports, [id]: true as const };
      setReports(newReports);
      countFeedback(id, 'report');
      void getReportStorage(uid).set(newReports);
      bazaarvoice.submitFeedback({ contentId: id, feedbackType: 'inappropriate' }).catch(ignore);
    },
  };
}

export type GivenFeedback = ReturnType<ReturnType<typeof useVotes>['getFeedback']>;
