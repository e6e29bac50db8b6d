import get from 'lodash/get';
import { type HttpError, http } from '@/platform/http';
import { vellsApiConfig } from '../apiConfig';
import { isRecord } from '../isRecord';
import { get400ErrorMap } from './badRequests';
import { HttpClientErrorCodes, type VellsErrorType } from './types';

/** The fields that exist both in errors of the HTTP client and in replies that the app treats as failures. */
export type FailedRequest = Pick<HttpError, 'config' | 'request' | 'code' | 'response'> & {
  message?: string;
  status?: number;
  data?: unknown;
};

export const isFailedRequest = (value: unknown): value is FailedRequest =>
  isRecord(value) && Boolean(value.config && value.request);

type Failure = {
  requestUrl: string;
  requestMethod: string;
  responseBody?: unknown;
  responseStatus?: number;
  /** `message` and `code` come from the HTTP client. */
  message?: string;
  code?: string;
};

type FailureKind = { errorType?: VellsErrorType; uiMessageInterpolate?: Record<string, string> };

/**
 * Marks a text that does not come from the back end: if the connection fails, iOS puts an error message in place of the
 * response.
 */
const markAsRawResponse = (text: string) => `XHR Raw ResponseText: ${text}`;

const offlineResponses = ['The Internet connection appears to be offline.', 'The network connection was lost.'].map(
  markAsRawResponse,
);

const findFirstValue = (body: unknown, paths: string[]) =>
  paths.map((path): unknown => get(body, path)).find((value) => value !== undefined && value !== null && value !== '');

const readErrorField = {
  description: (body: unknown) => findFirstValue(body, ['description.error_description', 'description']),
  type: (body: unknown) =>
    findFirstValue(body, ['errors[0].type', 'description.errors[0].type', 'Response.errors[0].type']),
  reason: (body: unknown) =>
    findFirstValue(body, ['description.errors[0].reason', 'responseStatus.reason', 'errors[0].reason']),
  message: (body: unknown) =>
    findFirstValue(body, [
      'description.errors[0].message',
      'errors[0].message',
      'description.message',
      'responseStatus.details[0].message',
    ]),
  code: (body: unknown) => findFirstValue(body, ['errors[0].error.ErrorCode']),
};

const errorCodeFields = ['ErrorCode', 'errorCode', 'Code', 'error_description'];

/**
 * Returns the error code of each record in a reply: the value of the record's first field that is in `errorCodeFields`,
 * even if it is empty. Records with the field `errorCode` have their code in `status` instead.
 */
const getErrorCodes = (body: unknown): unknown[] =>
  (Array.isArray(body) ? body : [body]).filter(isRecord).flatMap((record) => {
    const field = Object.keys(record).find((name) => errorCodeFields.includes(name));
    if (!field) return [];
    return [field === 'errorCode' ? record.status : record[field]];
  });

const errorTypesByCode: [unknown[], VellsErrorType][] = [
  [[50022, 'User is disabled'], 'DisabledAccount'],
  [[50025], 'DuplicateUsername'],
  [[50029, 50030, 50023, 'Bad credentials'], 'InvalidUsernamePassword'],
  [[301000], 'AccountWasCreated'],
];

/** Error codes can come with any status, so they are checked before the status. */
function classifyByCode({ responseBody, responseStatus }: Failure): VellsErrorType | undefined {
  const codes = getErrorCodes(responseBody);
  if (codes.length === 0) return undefined;
  const match = errorTypesByCode.find(([errorCodes]) => errorCodes.some((code) => codes.includes(code)));
  if (match) return match[1];
  if (!codes.includes('PAYMENTFAILED')) return 'UnhandledErrorResponse';
  return responseStatus === 200 && get(responseBody, 'errorCode') === 'Cancelled'
    ? 'TransactionCancelled'
    : 'PaymentFailed';
}

function classifyByStatus({ requestUrl, responseBody, responseStatus }: Failure): VellsErrorType | undefined {
  switch (responseStatus) {
    case 400: {
      const rules = get400ErrorMap({
        errorDescription: readErrorField.description(responseBody),
        errorType: readErrorField.type(responseBody),
        errorReason: readErrorField.reason(responseBody),
        errorMessage: readErrorField.message(responseBody),
        errorCode: readErrorField.code(responseBody),
        requestUrl,
      });
      return rules.find(({ isTrue }) => isTrue)?.errorType ?? 'Unexpected';
    }
    case 401:
      return get(responseBody, 'error') === 'Authentication denied.' ||
        readErrorField.type(responseBody) === 'InvalidTokenError'
        ? 'InvalidHybrisTokenRemote'
        : undefined;
    case 403:
      return 'SiteForbidden';
    case 501:
      return readErrorField.description(responseBody) === 'Bad User Credentials'
        ? 'InvalidUsernamePassword'
        : undefined;
    case 200:
      return get(responseBody, 'statusCode') === 'giftCardMaxOrderQuantityExceeded'
        ? 'GiftCardMaximumQuantityReached'
        : undefined;
  }
}

function classifyByCardService({ responseBody, responseStatus = 0 }: Failure): FailureKind {
  const errorMessage = readErrorField.message(responseBody);
  // Without an error message, only a status from 400 to 499 means that the card was declined. For any other status, the
  // caller looks for another cause.
  if (!errorMessage && (responseStatus < 400 || responseStatus >= 500)) return {};
  const rules = get400ErrorMap({ errorReason: readErrorField.reason(responseBody), errorMessage });
  const rule = responseStatus === 400 ? rules.find(({ isTrue }) => isTrue) : undefined;
  if (rule) return { errorType: rule.errorType };
  return { errorType: 'FlexUnknown', uiMessageInterpolate: { reason: String(errorMessage ?? '') } };
}

function classifyByConnection({ code, message, responseBody, responseStatus }: Failure): VellsErrorType | undefined {
  // A reply that begins with "<" is a web page. It does not come from the back end, but for example from a hotel's
  // Wi-Fi that requires a log-in.
  if (responseStatus === 200 && String(responseBody).trimStart().startsWith('<')) return 'NetworkErrorNoReport';
  if (message === 'Network Error')
    return offlineResponses.some((text) => text === responseBody) ? 'NetworkErrorNoReport' : 'NetworkError';
  return code === HttpClientErrorCodes.RequestTimeout ? 'RequestTimeout' : undefined;
}

function classifyFailure(failure: Failure): FailureKind {
  const { vellsBaseDomain, cybersourceFlexUrl } = vellsApiConfig();
  const card = failure.requestUrl.startsWith(cybersourceFlexUrl) ? classifyByCardService(failure) : {};
  const errorType =
    classifyByCode(failure) ??
    (failure.requestUrl.startsWith(vellsBaseDomain) ? classifyByStatus(failure) : undefined) ??
    card.errorType ??
    classifyByConnection(failure);
  return { ...card, errorType };
}

/** Extracts the details of a failed request and determines its error type. */
export function classifyFailedRequest(failed: FailedRequest): Failure & FailureKind {
  const { status, data } = failed.response ?? failed;
  const rawText = http.rawResponseText(failed);
  const failure = {
    requestUrl: failed.config?.url ?? '',
    requestMethod: failed.config?.method ?? '',
    responseBody: data ?? (rawText ? markAsRawResponse(rawText) : undefined),
    responseStatus: status,
    message: failed.message,
    code: failed.code,
  };
  return failure.requestUrl && failure.requestMethod ? { ...failure, ...classifyFailure(failure) } : failure;
}
