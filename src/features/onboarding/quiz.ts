import type { PreferenceQuiz } from '@/records/loyalty';

export type Quiz = Pick<PreferenceQuiz, 'questions' | 'title' | 'unanswered_count'>;
export type Question = Quiz['questions'][number];
export type Answer = Question['answers'][number];

/** Answers that the member has selected or cleared since the quiz was loaded. */
export type AnswerChanges = Readonly<Record<string, boolean>>;

const getAnswerKey = (question: Question, answer: Answer) => `${question.id}/${answer.id}`;

export const toggleAnswer = (changes: AnswerChanges, question: Question, answer: Answer): AnswerChanges => ({
  ...changes,
  [getAnswerKey(question, answer)]: !answer.selected,
});

/** Returns the quiz with the member's unsaved changes, which stay when the quiz is loaded again. */
export const applyChanges = (quiz: Quiz, changes: AnswerChanges): Quiz => ({
  ...quiz,
  questions: quiz.questions.map((question) => ({
    ...question,
    answers: question.answers.map((answer) => ({
      ...answer,
      selected: changes[getAnswerKey(question, answer)] ?? answer.selected,
    })),
  })),
});

const getSelectedTexts = ({ answers }: Question) =>
  answers.filter(({ selected }) => selected).map(({ text }) => `${text},`);

/** Returns the selected answers to a question as analytics events contain them: "Slim,Straight,". */
export const getCurrentQuestionAnswers = (question: Question) => getSelectedTexts(question).join('') || ',';

export const getQuizQuestions = (quiz?: Quiz) => quiz?.questions.map(({ title }) => `${title};`).join('') ?? '';

/**
 * Returns the selected answers to all questions, such as "Slim,Straight,;;Blue,;" if the second question has no answer.
 */
export const getQuizAnswers = (quiz?: Quiz) =>
  quiz?.questions.map((question) => `${getSelectedTexts(question).join('')};`).join('') ?? '';

/** Splits a text after its first sentence. If no sentence ends in the text, the first part is the whole text. */
export function splitSentence(text: string): [first: string, rest: string] {
  const end = text.search(/[.!?]/) + 1;
  return end ? [text.slice(0, end), text.slice(end)] : [text, ''];
}

/**
 * Splits the answers into two groups of fits, for men and women. Each answer begins with the name of its group: "Men's
 * Slim".
 */
export function splitIntoFitGroups({ answers }: Question) {
  const half = Math.ceil(answers.length / 2);
  return [answers.slice(0, half), answers.slice(half)]
    .filter((group) => group.length)
    .map((group) => ({
      title: /^\S*(?= )/.exec(group.at(-1)?.text ?? '')?.[0] ?? '',
      rows: group.map((answer) => ({ answer, label: answer.text.slice(answer.text.indexOf(' ') + 1) })),
    }));
}
