import { useEffect, useState } from 'react';
import { isAnswerLost, isUserCancelled } from '@/core/errors';
import { ignore } from '@/core/ignore';
import { vkeDataSource } from '@/data';
import { palette, typography } from '@/design/theme';
import { type TextKey, trKeys, useTr } from '@/i18n';
import { StyleSheet, Text, View } from '@/platform/ui';
import type { PointsTransaction } from '@/records/europe';
import { type Dispatch, useAppDispatch, useAppSelector, vkeFlows } from '@/store';
import { automation } from '@/ui/automation';
import { CTAButton, CTAButtonPreset } from '@/ui/controls';
import { type PendingEntries, useContestEntry } from '../useContestEntry';
import { getRafflePrice, isAnswerCorrect, isEntrySuccessful, type RaffleBenefit } from './raffle';
import { SimpleRadioGroup } from './SimpleRadioGroup';

const testIds = automation.id.GoldLoopBenefitsScreen;
const { loyalty, memberDetails } = vkeFlows;

/**
 * True if the app cannot find out whether the entry was accepted: the answer was lost, or the member has logged out in
 * the meantime. A second entry might then cost coins again.
 */
const isOutcomeUnknown = (error: unknown) => isAnswerLost(error) || isUserCancelled(error);
type Outcome = 'entered' | 'failed' | 'unsure';
type Step = 'offer' | 'question' | Outcome;

const pendingEntries: PendingEntries<Outcome> = new Map();

/**
 * Loads the price of an entry and the member's balance. If the answer to an entry was lost, the member can see from a
 * lower balance that the entry was paid.
 */
function loadPriceAndBalance(dispatch: Dispatch, onTransactions: (transactions: PointsTransaction[]) => void) {
  memberDetails.fetchMemberDetails(dispatch, { idType: 'hybrisId' }).catch(ignore);
  loyalty.fetchGoldLoopTransactions(dispatch, '').then(onTransactions, ignore);
}

/** A raffle: shows the offer, asks a question, and sends the member's entry. */
export function RaffleContent({ benefit }: { benefit: RaffleBenefit }) {
  const tr = useTr();
  const dispatch = useAppDispatch();
  const { customerId, displayUid: email } = useAppSelector(({ user }) => user.data);
  const balance = useAppSelector(({ memberDetails }) => memberDetails?.data.totalPoints);
  // Not taken from the Redux state, because the profile screen saves its own list there, which contains only earned
  // coins.
  const [transactions, setTransactions] = useState<PointsTransaction[]>();
  const [step, setStep] = useState<Step>('offer');
  const [answer, setAnswer] = useState<string>();

  useEffect(() => loadPriceAndBalance(dispatch, setTransactions), [dispatch]);

  const { benefit_name: benefitName = '', shared_content } = benefit.bannerContent ?? {};
  // The key contains `customerId`, which stays the same if the member changes the e-mail address.
  const key = `${customerId}_${benefitName}`;
  const { isBusy, enter } = useContestEntry(pendingEntries, key, setStep);
  const { step_1_entry: offer, step_2_question, confirmation } = shared_content?.raffle_content?.[0] ?? {};
  const question = step_2_question?.[0];
  const answers = question?.answer_text ?? [];
  const benefitId = benefit.benefitDetails?.benefitId;
  // The price is undefined until the transactions are loaded, because a wrong price could cost the member coins.
  const cost = transactions && getRafflePrice(transactions, benefitId);
  const texts = trKeys.Raffles;

  async function send(): Promise<Outcome> {
    const answerCode = question && isAnswerCorrect(question, answer) ? 'Y' : 'N';
    const outcome = await vkeDataSource.user.raffleEntrySweepstakes({ answer: answerCode, benefitName, balance }).then(
      (reply): Outcome => (isEntrySuccessful(reply, benefitName) ? 'entered' : 'failed'),
      (error: unknown): Outcome => (isOutcomeUnknown(error) ? 'unsure' : 'failed'),
    );
    // The entry may have cost coins, so the balance is loaded again.
    loadPriceAndBalance(dispatch, setTransactions);
    return outcome;
  }

  const button = (title: string, onPress: () => unknown, disabled = false) => (
    <CTAButton
      preset={CTAButtonPreset.primary}
      title={title.toUpperCase()}
      disabled={disabled}
      loading={isBusy}
      automationId={testIds.ButtonTextCTA}
      onDebouncedPress={onPress}
    />
  );

  const alert = (text: TextKey) => (
    <Text role="alert" testID={testIds.ErrorMessage} style={styles.error}>
      {tr.string(text)}
    </Text>
  );

  const steps = {
    offer: () => (
      <>
        <Headline text={offer?.headline_text} />
        <Text testID={testIds.RaffleLegalText} style={styles.text}>
          {offer?.legal_text}
        </Text>
        {button(offer?.button_text ?? '', () => setStep('question'))}
      </>
    ),
    question: () => (
      <>
        <Headline text={question?.headline_text} />
        <Text testID={testIds.RaffleQuestionText} style={styles.text}>
          {question?.question_text}
        </Text>
        <SimpleRadioGroup
          label={question?.question_text ?? ''}
          items={answers.map((text, key) => ({ key: String(key), value: text, label: text }))}
          value={answer}
          onChange={setAnswer}
        />
        {button(
          question?.button_text ?? offer?.button_text ?? '',
          () => enter(send),
          answers.length > 0 && cost !== 0 && answer === undefined,
        )}
      </>
    ),
    entered: () => (
      <>
        <Headline text={confirmation?.headline_text} />
        <Text testID={testIds.Username} style={styles.text}>
          {email}
        </Text>
        <Text testID={testIds.RaffleConfirmation} style={styles.text}>
          {confirmation?.confirmation_copy}
        </Text>
      </>
    ),
    failed: () => (
      <>
        {alert(texts.FAILED_TO_ENTER)}
        {button(tr.string(trKeys.Sweepstakes.SWEEPSTAKES_CTA_ERROR), () => setStep('question'))}
      </>
    ),
    unsure: () => alert(texts.ENTRY_UNKNOWN),
  };

  const isTooExpensive = step !== 'entered' && cost !== undefined && balance !== undefined && cost > balance;
  return (
    <View>
      <View testID={testIds.CoinBalanceWrapper} style={styles.boxes}>
        <CoinBox title={tr.string(texts.RAFFLE_COST)} count={cost} unit={tr.string(texts.COINS_TO_ENTER)} />
        <CoinBox title={tr.string(texts.YOUR_BALANCE)} count={balance} unit={tr.string(texts.COINS_AVAILABLE)} />
      </View>
      <View style={styles.step}>
        {steps[step]()}
        {isTooExpensive && alert(texts.RAFFLE_ERROR)}
      </View>
    </View>
  );
}

const Headline = ({ text }: { text?: string }) => (
  <Text role="heading" testID={testIds.RaffleHeaderText} style={styles.headline}>
    {text}
  </Text>
);

const CoinBox = ({ title, count, unit }: { title: string; count?: number; unit: string }) => (
  <View style={styles.box}>
    <Text testID={testIds.CoinContainerHeader} style={styles.boxTitle}>
      {title}
    </Text>
    <Text testID={testIds.RaffleCoinCount} style={typography.header2}>
      {count}
    </Text>
    <Text testID={testIds.CoinContainerSubTitle} style={styles.unit}>
      {unit}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  boxes: { flexDirection: 'row', justifyContent: 'space-between', marginHorizontal: 24, marginVertical: 40 },
  box: {
    width: '48%',
    minHeight: 80,
    padding: 12,
    gap: 4,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: palette.lightGrey,
  },
  boxTitle: { ...typography.metaBold, textAlign: 'center' },
  unit: { ...typography.meta, textAlign: 'center' },
  step: { marginHorizontal: 24, gap: 16 },
  headline: { ...typography.header3, textAlign: 'center', textTransform: 'uppercase' },
  text: { ...typography.paragraph, textAlign: 'center' },
  error: { ...typography.meta, color: palette.red, textAlign: 'center' },
});
