import { stage } from '@/platform/stage';

export type SurveyResult = { passed: boolean; surveyUrl: string };

const noSurvey: SurveyResult = { passed: false, surveyUrl: '' };
let isReady = false;

export const survey = {
  init(brandId: string, projectId: string, interceptId: string, callback: () => void): void {
    stage
      .answer('survey', 'init', [brandId, projectId, interceptId], true)
      .catch(() => false)
      .then((started) => {
        isReady = started;
        callback();
      });
  },
  setString: (name: string, text: string): void => stage.record('survey', 'setString', [name, text]),
  /** `passed` is true if the shopper should get a survey now. It is always false before `init` has finished. */
  evaluate(callback: (result: SurveyResult) => void): void {
    stage.answer('survey', 'evaluate', [], noSurvey).then(
      (result) => callback(isReady ? result : noSurvey),
      () => callback(noSurvey),
    );
  },
};

stage.addButton('survey', 'The person is to be asked', () =>
  stage.scriptAnswer('survey', 'evaluate', {
    passed: true,
    surveyUrl: 'https://survey.example/feedback?Q_Language=EN',
  }),
);
stage.addButton('survey', 'Nobody is to be asked', () => stage.scriptAnswer('survey', 'evaluate', noSurvey));
