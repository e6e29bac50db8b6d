import omit from 'lodash/omit';
import pick from 'lodash/pick';
import { env } from '@/env';
import { type Texts, tr, trKeys } from '@/i18n';
import { crash } from '@/platform/analytics';
import { uuid1 } from '@/platform/crypto';
import { mask } from '@/platform/stage';
import { reportEvent } from '../analytics/replay';
import { isRecord } from '../isRecord';
import { classifyFailedRequest, isFailedRequest } from './classify';
import { trimRequestUrl } from './trimRequestUrl';
import { HttpClientErrorCodes, uiMessageKey, type VellsErrorType } from './types';

export * from './types';

type MessageValues = Record<string, string>;

export type ErrorDetails = {
  devNote?: string;
  /** If this is missing or generic, `VellsException` determines the type from `error`. */
  errorType?: VellsErrorType;
  error?: unknown;
  uiMessageInterpolate?: MessageValues;
  uiMessageOverwrite?: string;
};

const genericErrorTypes: VellsErrorType[] = ['UnhandledErrorResponse', 'UnknownBody', 'ResponseWithErrorCodes'];

/** Errors of these types are sent to the crash reports, because they may be faults of the app or of the back ends. */
const reportedErrorTypes: VellsErrorType[] = [
  ...genericErrorTypes,
  'FlexUnknown',
  'NetworkError',
  'InvalidRequestBody',
  'InvalidIdentifier',
  'Unexpected',
];

const reportedFields = [
  'uiMessage',
  'name',
  'originalErrorMessage',
  'errorRefId',
  'deviceTimestamp',
  'errorType',
  'requestUrl',
  'requestMethod',
  'responseBody',
  'responseStatus',
  'devNote',
  'x_zoz_uniqueid',
] as const;

const isReportedType = (type: VellsErrorType) =>
  reportedErrorTypes.includes(type) || (type === 'SiteForbidden' && env.app.appEnv === 'store');

export const generateString = (errorType: VellsErrorType, values: MessageValues) =>
  tr.string(uiMessageKey[errorType], values);

/**
 * Returns the body of an error reply, which helps developers to find the cause. Leaves out the body of a successful
 * reply, because it may contain a member's data.
 */
const getRefusalBody = (status = 0, body?: unknown) => (status >= 200 && status < 300 ? undefined : body);

/**
 * Converts any thrown value to text. For a failed request, the text only contains the reply, because the request
 * contains secrets.
 */
function toReportText(value: unknown) {
  const content = isFailedRequest(value)
    ? { status: value.status, data: getRefusalBody(value.status, value.data) }
    : value;
  try {
    return JSON.stringify(mask(content), null, 2);
  } catch {
    return String(value);
  }
}

const joinNonEmpty = (separator: string, ...parts: (string | undefined)[]) => parts.filter(Boolean).join(separator);

/** Example: "404       'GET <apiBase>/vellUSSite/users/<uid>' Error (Unexpected, API)" */
function createErrorName(
  request: ReturnType<typeof classifyFailedRequest> | undefined,
  originalName: string,
  errorType: string,
  devNote?: string,
) {
  const isOffline = errorType === 'NetworkError' || errorType === 'NetworkErrorNoReport';
  const place =
    request?.requestUrl && request.requestMethod && !isOffline
      ? `${request.responseStatus || ''}       '${request.requestMethod.toUpperCase()} ${trimRequestUrl(request.requestUrl)}'`
      : '';
  return joinNonEmpty(' ', place, originalName, `(${joinNonEmpty(', ', errorType, devNote)})`);
}

/**
 * The type of error that the app stores, reports and shows. Errors are printed, reported and recorded in many places,
 * so the constructor masks all secrets.
 */
export class VellsException extends Error {
  readonly isVellsError = true;
  readonly errorType: VellsErrorType;
  readonly originalErrorMessage: string;
  readonly devNote?: string;
  /** Identifies this error in crash reports and session replays. */
  readonly errorRefId = uuid1();
  readonly deviceTimestamp = new Date().toISOString();
  readonly requestUrl?: string;
  readonly requestMethod?: string;
  readonly responseBody?: unknown;
  readonly responseStatus?: number;
  /** The message for the shopper. */
  readonly uiMessage: string;
  /** `uiMessage` in English, for analytics. A message that the caller has passed is not translated. */
  readonly englishMessage: string;
  readonly uiMessageInterpolate: MessageValues;
  /** The id of the failed request, which also appears in the logs of the back ends. */
  readonly x_zoz_uniqueid?: string;

  constructor({ error, devNote, errorType, uiMessageInterpolate, uiMessageOverwrite }: ErrorDetails) {
    super('Vells Error Normalizer');
    const original: Partial<Error> = isRecord(error) ? error : { name: String(error), message: String(error) };
    const isGeneric = !errorType || genericErrorTypes.includes(errorType);
    const request = isFailedRequest(error) && isGeneric ? classifyFailedRequest(error) : undefined;

    this.errorType = (isGeneric ? request?.errorType : errorType) ?? 'Unexpected';
    this.name = mask(createErrorName(request, original.name || 'Error', this.errorType, devNote));
    this.stack = mask(joinNonEmpty('\n', original.stack, this.stack));
    this.originalErrorMessage = mask(original.message || toReportText(error));
    this.devNote = mask(devNote);
    this.requestUrl = mask(request?.requestUrl);
    this.requestMethod = request?.requestMethod;
    this.responseBody = mask(getRefusalBody(request?.responseStatus, request?.responseBody));
    this.responseStatus = request?.responseStatus;
    if (isFailedRequest(error)) this.x_zoz_uniqueid = error.config?.headers?.['x-zoz-uniqueid'];

    this.uiMessageInterpolate = { ...uiMessageInterpolate, ...request?.uiMessageInterpolate };
    this.uiMessage = uiMessageOverwrite || generateString(this.errorType, this.uiMessageInterpolate);
    this.englishMessage =
      uiMessageOverwrite || generateString(this.errorType, { ...this.uiMessageInterpolate, locale: 'en' });
    this.message = createErrorMessage(this);
  }
}

/** The message for developers, with one line for each field that has a value. */
function createErrorMessage(error: VellsException) {
  const lines = reportedFields.map((field) => {
    const value = error[field];
    const label = field.replace(/[A-Z]/g, (letter) => ` ${letter.toLowerCase()}`);
    return value && ` - ${label}: ${typeof value === 'object' ? JSON.stringify(value) : value}`;
  });
  return ['VellsError', ...lines.filter(Boolean)].join('\n');
}

function logError(error: VellsException) {
  crash.record(error);
  const params = { ...pick(error, reportedFields), responseBody: JSON.stringify(error.responseBody) };
  reportEvent({ id: error.errorRefId, params: omit(params, 'name') });
}

const connectionFailures: VellsErrorType[] = [
  'NetworkError',
  'NetworkErrorNoReport',
  'OutcomeUnknown',
  'RequestTimeout',
];

export const isConnectionFailure = (error: unknown): boolean =>
  connectionFailures.includes((error as Partial<VellsException> | undefined)?.errorType as VellsErrorType);

/**
 * True if the back end has not answered, or if only an error page arrived, for example from a gateway or a hotel's
 * Wi-Fi. The request may have been carried out. Every other failure is a refusal.
 */
export function isAnswerLost(error: unknown): boolean {
  const { errorType, responseStatus: status = 400 } = (error ?? {}) as Partial<VellsException>;
  if (errorType === 'Unexpected' && status < 300) return true;
  // A broken server may send an error code even if it has carried out the request.
  const isBroken = status >= 500 && (errorType === 'Unexpected' || errorType === 'UnhandledErrorResponse');
  return isBroken || isConnectionFailure(error);
}

/**
 * True if the shopper has declined to sign in, or if the signed-in member has changed. In both cases, no error message
 * is needed.
 */
export const isUserCancelled = (error: unknown): boolean =>
  (error as Partial<VellsException> | undefined)?.errorType === 'UserCancelledLogin';

/** True if the message only says that something went wrong. */
export const isGenericMessage = (uiMessage?: string, texts: Texts = tr): boolean =>
  !uiMessage || uiMessage === texts.string(trKeys.Error.UNEXPECTED);

/** The message for the shopper, or `undefined` if none is needed. */
export const getShopperMessage = (error: unknown): string | undefined =>
  isUserCancelled(error) ? undefined : createAndLogVellsError({ error }).uiMessage;

const isClassified = (error: unknown) =>
  isRecord(error) && (error.isVellsError === true || error.message === HttpClientErrorCodes.RequestCancelled);

/**
 * Converts any failure to a `VellsException`, or creates one from `devNote` and `errorType`, and reports it if a
 * developer must look at it. A `VellsException`, and the error of a cancelled request, are returned unchanged.
 */
export function createAndLogVellsError(value: unknown): VellsException {
  const details: ErrorDetails = isRecord(value) ? value : {};
  const error = details.error ?? value ?? {};
  if (isClassified(error)) return error as VellsException;
  const exception = new VellsException({ ...details, error });
  if (isReportedType(exception.errorType)) logError(exception);
  return exception;
}
