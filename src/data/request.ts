import remove from 'lodash/remove';
import type { Headers, VellsClient } from '@/core/client';
import { createAndLogVellsError } from '@/core/errors';
import { isRecord } from '@/core/isRecord';
import { createPersonGuard } from '@/core/person';
import type { CancelToken, HttpError, HttpResponse } from '@/platform/http';

type MaybePromise<T> = T | Promise<T>;
type ValueGetter<Arguments extends unknown[], Value> = (client: VellsClient, ...values: Arguments) => Value;

const isHtmlPage = (body: unknown) => typeof body === 'string' && body.trimStart().startsWith('<');

/**
 * Checks whether a body counts as an answer. The login page of a hotel's Wi-Fi never counts, although it has status
 * 200.
 */
const bodyChecks = {
  record: isRecord,
  list: Array.isArray,
  text: (body: unknown) => typeof body === 'string' && body !== '' && !isHtmlPage(body),
  /** For requests where only the status matters, or where the body is just true or false. */
  anything: (body: unknown) => !isHtmlPage(body),
};

/**
 * Keys whose values are strings even if a service sends numbers: "storeId", "productCode", "phone1", "cardNumber",
 * "addressLine2". Error codes stay numbers.
 */
const stringKeys =
  /(^(gu|u)?id|^waist|^length|^size|_id|[a-z]I[dD]|^code|[a-z](?<!rror)Code|^sku|^upc|^itemName|pc\d+|^baseProduct|[pP]hone\w*|[oO]rderNumber|[cC]ard\w*(Number|digit)|[lL]ine\d|PreferredStore|postcode)$/;

/**
 * Cleans up a reply in place: `null` becomes `undefined`, and ids, codes and phone numbers that came as numbers become
 * strings.
 */
function normaliseReply(body: unknown): void {
  if (Array.isArray(body)) {
    remove(body, (entry) => entry === null);
    // Lists inside lists are table rows. Their nulls must stay, because the position of a value gives its meaning.
    body.filter(isRecord).forEach(normaliseReply);
  } else if (isRecord(body))
    for (const [key, value] of Object.entries(body)) {
      // The key stays, so that the old value is cleared when this reply is merged into older data.
      if (value === null) body[key] = undefined;
      else if (typeof value === 'number' && stringKeys.test(key)) body[key] = String(value);
      else normaliseReply(value);
    }
}

/** Requests can omit `expects` only if the reply is a record. */
type ExpectedBody<Reply> = [Reply] extends [readonly unknown[]]
  ? { expects: 'list' }
  : [Reply] extends [object]
    ? { expects?: 'record' }
    : { expects: [Reply] extends [string] ? 'text' : 'anything' };

/** Describes a request to a back end, and which replies are valid. */
export type Request<Arguments extends unknown[], Reply> = ExpectedBody<Reply> & {
  method: 'get' | 'post' | 'put' | 'patch' | 'delete';
  /** Values from outside the app must be encoded with `path`. */
  url: ValueGetter<Arguments, MaybePromise<string>>;
  /** Undefined values are not sent. */
  query?: ValueGetter<Arguments, MaybePromise<Record<string, unknown>>>;
  headers: ValueGetter<Arguments, Promise<Headers>>;
  /** A record is sent as JSON, a string as it is. */
  body?: ValueGetter<Arguments, unknown>;
  cancelToken?: ValueGetter<Arguments, CancelToken | undefined>;
  /** In milliseconds. Without it, the client's default timeout applies. */
  timeout?: number;
  /** Without a list, every 2xx status is accepted. */
  allowedStatuses?: number[];
  hasKeys?: (keyof Reply & string)[];
  /** Lists that the shop leaves out if they are empty. A missing list becomes an empty one, unless the shop refuses. */
  lists?: (keyof Reply & string)[];
  /** Finds the error codes in a reply that has a 2xx status but may still be a refusal. Usually `getErrors`. */
  hasErrors?: (body: Reply) => unknown[];
  /** Converts an expected error response to a valid reply. For example, "not found" becomes an empty list. */
  recover?: (refusal: unknown) => Reply | undefined;
};

/**
 * The timeout for placing orders, in milliseconds. It is long, because after a timeout the app does not know whether
 * the order exists, and must look for it.
 */
export const orderTimeout = 90_000;

export const publicHeaders = (client: VellsClient) => client.publicRequestHeaders();
export const userHeaders = (client: VellsClient) => client.userRequestHeaders();

/** The shop's URL for the data of the current shopper. */
export const accountUrl = (client: VellsClient) => `${client.getHybrisUrl()}/users/${client.getUserRequestPath()}`;

function encodeSegment(value: string | number) {
  // The segments "." and ".." change the URL path even if they are encoded.
  if (value === '.' || value === '..')
    throw createAndLogVellsError({ devNote: 'not a path segment', errorType: 'InvalidIdentifier' });
  return encodeURIComponent(value).replaceAll('%40', '@');
}

/** Part of a URL in which each value is encoded as one segment: path`/orders/${code}` */
export const path = (texts: TemplateStringsArray, ...values: (string | number)[]) =>
  String.raw({ raw: texts }, ...values.map(encodeSegment));

const readErrorCodes = (record: Record<string, unknown>): unknown[] => {
  if ('ErrorCode' in record) return [record.ErrorCode];
  if ('errorCode' in record) return [record.status];
  if ('Code' in record) return [record.Code];
  return 'error_description' in record ? [record.error_description] : [];
};

/** The error codes in a reply, at most one per record. */
export const getErrors = (body: unknown): unknown[] =>
  (Array.isArray(body) ? body : [body]).filter(isRecord).flatMap(readErrorCodes);

const errorFields = ['error', 'errors', 'message', 'description', 'Response', 'responseStatus'];
const hasError = (body: Record<string, unknown>) =>
  errorFields.some((field) => body[field]) || getErrors(body).length > 0;

/** A refusal with status 200 has none of the expected fields, and must not count as an empty list. */
const isRefusal = (body: unknown, expectedFields: string[]) =>
  !isRecord(body) || (hasError(body) && expectedFields.every((field) => body[field] === undefined));

export type Validation = {
  allowedStatuses?: number[];
  /** False if the body is of the wrong kind, for example an HTML page. */
  isAnswer?: boolean;
  hasErrors?: unknown[];
  hasKeys?: string[];
};

export async function validateResponse<Reply>(
  response: HttpResponse<Reply>,
  { allowedStatuses, isAnswer = true, hasErrors, hasKeys }: Validation,
): Promise<Reply> {
  const { status, data } = response;
  const refuse = (reason: string, errorType: 'UnhandledErrorResponse' | 'ResponseWithErrorCodes' | 'UnknownBody') =>
    createAndLogVellsError({ devNote: `Validate Response - ${reason}`, errorType, error: response });

  if (allowedStatuses && !allowedStatuses.includes(status))
    throw refuse('status not allowed', 'UnhandledErrorResponse');
  if (!isAnswer) throw refuse('unreadable', 'UnknownBody');
  if (hasErrors?.length) throw refuse('has error codes in response', 'ResponseWithErrorCodes');
  if (hasKeys?.some((key) => !isRecord(data) || !Object.hasOwn(data, key))) throw refuse('key missing', 'UnknownBody');
  return data;
}

const hasUserToken = (headers: Headers) => 'user_token' in headers || 'HybrisToken' in headers;

/** Sends a request, and converts failures to the app's own error type, except for cancelled requests. */
export async function sendRequest<Arguments extends unknown[], Reply>(
  client: VellsClient,
  request: Request<Arguments, Reply>,
  ...values: Arguments
): Promise<Reply> {
  const { method, allowedStatuses, expects = 'record', hasKeys = [], lists = [], recover } = request;
  const checkPerson = createPersonGuard();
  try {
    const headers = await request.headers(client, ...values);
    const response = await client.network.request<Reply>({
      method,
      url: await request.url(client, ...values),
      headers,
      params: await request.query?.(client, ...values),
      data: await request.body?.(client, ...values),
      cancelToken: request.cancelToken?.(client, ...values),
      timeout: request.timeout,
    });
    if (hasUserToken(headers)) checkPerson();
    normaliseReply(response.data);
    const isAnswer = bodyChecks[expects](response.data);
    const expectedFields = [...hasKeys, ...lists];
    if (!isRefusal(response.data, expectedFields))
      for (const key of lists) (response.data as Record<string, unknown>)[key] ??= [];
    const hasErrors = isAnswer ? request.hasErrors?.(response.data) : undefined;
    return await validateResponse(response, { allowedStatuses, isAnswer, hasErrors, hasKeys: expectedFields });
  } catch (error) {
    const answer = recover?.((error as HttpError).response?.data);
    if (answer === undefined) throw createAndLogVellsError({ devNote: 'API', error });
    return answer;
  }
}
