import { sendEvent } from '@/core/analytics/send';
import { VellsClient } from '@/core/client';
import { ignore } from '@/core/ignore';
import { navShowModal } from '@/core/navigation';
import { env } from '@/env';
import { tr, trKeys } from '@/i18n';
import { survey } from '@/platform/marketing';
import { showConfirmPopup, showErrorPopup } from '@/ui/popups';
import { didEnoughTimePass, lastPromptKey, setLastTimeSinceShown, surveyWasShown, wasSurveyShown } from './prompts';

const { Common, ConsumerSatisfaction } = trKeys;

const trackSurveyAnswer = (action_detail: 'yes' | 'no') => sendEvent('CSAT Interaction', { action_detail });

const getSurveyLanguage = () => VellsClient.getInstance().getUserLanguage().toUpperCase();

/** Prepares the survey, unless a prompt for a survey or review was shown in the last 90 days. */
export async function qualtricsSurvey() {
  const { qualtrics } = env.app;
  if (!qualtrics || !(await didEnoughTimePass(lastPromptKey, 90))) return;
  const { brandId, projectId, interceptIds } = qualtrics;
  survey.init(brandId, projectId, interceptIds.appFeedBack, () => survey.setString('Q_Language', getSurveyLanguage()));
}

function addSurveyParameters(surveyUrl: string) {
  const country = VellsClient.getInstance().getAppCountry().toUpperCase();
  const parameters = `Q_Language=${getSurveyLanguage()}&Q_Country=${country}`;
  const address = surveyUrl.includes('Q_Language=')
    ? surveyUrl.replace(/(?:Q_Language)+=\w{2}/g, parameters)
    : `${surveyUrl}&${parameters}`;
  return `${address}&AppVersion=${env.app.version}`;
}

async function offerSurvey(url: string) {
  sendEvent('CSAT Impression');
  const isWilling = await showConfirmPopup(
    {
      message: tr.string(ConsumerSatisfaction.TITLE),
      description: tr.string(ConsumerSatisfaction.DESCRIPTION),
      confirmText: tr.string(Common.YES),
      cancelText: tr.string(Common.NO),
      showCancelIcon: true,
    },
    { cancelOnBackPressed: false },
  );
  trackSurveyAnswer(isWilling ? 'yes' : 'no');
  if (!isWilling) return;
  const passProps = { url, headerTitle: tr.string(ConsumerSatisfaction.SURVEY_TITLE) };
  navShowModal({ name: 'WebViewScreen', passProps }).catch(ignore);
}

/** Offers the survey only to shoppers whom the survey service has selected. */
export async function showQualtricsSurvey() {
  if (wasSurveyShown()) return;
  survey.evaluate(async ({ passed, surveyUrl }) => {
    if (!passed || wasSurveyShown()) return;
    surveyWasShown();
    offerSurvey(addSurveyParameters(surveyUrl)).catch(ignore);
    await setLastTimeSinceShown(lastPromptKey).catch(showErrorPopup);
  });
}
