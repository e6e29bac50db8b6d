import remove from 'lodash/remove';
import type { Headers, VellsClient } from '@/core/client';
import { createAndLogVellsError } from '@/core/errors';
import { isRecord } from '@/core/isRecord';
import { endWithPerson } from '@/core/person';
import type { CancelToken, HttpError, HttpResponse } from '@/platform/http';

type MaybeLater<T> = T | Promise<T>;
type Reader<Arguments extends unknown[], Value> = (client: VellsClient, ...values: Arguments) => Value;

const isPage = (body: unknown) => typeof body === 'string' && body.trimStart().startsWith('<');

/** What may count as an answer. The log-in page of a hotel never does, though it comes with status 200. */
const shapes = {
  record: isRecord,
  list: Array.isArray,
  text: (body: unknown) => typeof body === 'string' && body !== '' && !isPage(body),
  /** Where being answered is all that counts, or the answer is a mere yes or no. */
  anything: (body: unknown) => !isPage(body),
};

/**
 * The keys of what is read letter by letter: "storeId", "productCode", "phone1", "cardNumber", "addressLine2". Codes of
 * errors are numbers.
 */
const lettered =
  /(^(gu|u)?id|^waist|^length|^size|_id|[a-z]I[dD]|^code|[a-z](?<!rror)Code|^sku|^upc|^itemName|pc\d+|^baseProduct|[pP]hone\w*|[oO]rderNumber|[cC]ard\w*(Number|digit)|[lL]ine\d|PreferredStore|postcode)$/;

/**
 * Some services write `null` for what they don't know: for the app it is simply not there. And some write ids, codes and
 * phone numbers as numbers. Mends what it is given.
 */
function tidy(body: unknown): void {
  if (Array.isArray(body)) {
    remove(body, (entry) => entry === null);
    // In the rows of a table the place of a value says what it is.
    body.filter(isRecord).forEach(tidy);
  } else if (isRecord(body))
    for (const [key, value] of Object.entries(body)) {
      // The key stays: it takes away what was known before.
      if (value === null) body[key] = undefined;
      else if (typeof value === 'number' && lettered.test(key)) body[key] = String(value);
      else tidy(value);
    }
}

/** Whatever is no record has to be named. */
type Shape<Reply> = [Reply] extends [readonly unknown[]]
  ? { expects: 'list' }
  : [Reply] extends [object]
    ? { expects?: 'record' }
    : { expects: [Reply] extends [string] ? 'text' : 'anything' };

/** One request to a back end and what counts as its answer. */
export type Request<Arguments extends unknown[], Reply> = Shape<Reply> & {
  method: 'get' | 'post' | 'put' | 'patch' | 'delete';
  /** Anything that comes from outside goes through `path`. */
  url: Reader<Arguments, MaybeLater<string>>;
  /** Absent values are left out. */
  query?: Reader<Arguments, MaybeLater<Record<string, unknown>>>;
  headers: Reader<Arguments, Promise<Headers>>;
  /** A record goes as JSON, a text as it stands. */
  body?: Reader<Arguments, unknown>;
  cancelToken?: Reader<Arguments, CancelToken | undefined>;
  /** In milliseconds, where the client's own patience is not the right one. */
  timeout?: number;
  /** Without a list every 2xx will do. */
  allowedStatuses?: number[];
  hasKeys?: (keyof Reply & string)[];
  /** Finds what makes a reply a refusal whatever its status: `getErrors`, for most that have it. */
  hasErrors?: (body: Reply) => unknown[];
  /** The answer that a refusal stands for, where it is no failure. */
  recover?: (refusal: unknown) => Reply | undefined;
};

/** Orders are worth the wait: whether a lost one exists has to be found out. */
export const orderPatience = 90_000;

export const publicHeaders = (client: VellsClient) => client.publicRequestHeaders();
export const userHeaders = (client: VellsClient) => client.userRequestHeaders();

/** Where the shop keeps what belongs to the person who uses the app. */
export const accountUrl = (client: VellsClient) => `${client.getHybrisUrl()}/users/${client.getUserRequestPath()}`;

function segment(value: string | number) {
  // No encoding keeps these two from leading to another address.
  if (value === '.' || value === '..')
    throw createAndLogVellsError({ devNote: 'not a path segment', errorType: 'InvalidIdentifier' });
  return encodeURIComponent(value).replaceAll('%40', '@');
}

/** Part of an address, in which each value is one segment whatever it holds: path`/orders/${code}` */
export const path = (texts: TemplateStringsArray, ...values: (string | number)[]) =>
  String.raw({ raw: texts }, ...values.map(segment));

const errorOf = (record: Record<string, unknown>): unknown[] => {
  if ('ErrorCode' in record) return [record.ErrorCode];
  if ('errorCode' in record) return [record.status];
  if ('Code' in record) return [record.Code];
  return 'error_description' in record ? [record.error_description] : [];
};

/** The codes by which a reply says that it is a refusal: at most one for each record. */
export const getErrors = (body: unknown): unknown[] =>
  (Array.isArray(body) ? body : [body]).filter(isRecord).flatMap(errorOf);

export type Validation = {
  allowedStatuses?: number[];
  /** False for what cannot be read at all. */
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

const bearsToken = (headers: Headers) => 'user_token' in headers || 'HybrisToken' in headers;

/** Fails with the app's own kind of error, whatever goes wrong. */
export async function send<Arguments extends unknown[], Reply>(
  client: VellsClient,
  request: Request<Arguments, Reply>,
  ...values: Arguments
): Promise<Reply> {
  const { method, allowedStatuses, expects = 'record', hasKeys, recover } = request;
  const checkPerson = endWithPerson();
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
    if (bearsToken(headers)) checkPerson();
    tidy(response.data);
    const isAnswer = shapes[expects](response.data);
    const hasErrors = isAnswer ? request.hasErrors?.(response.data) : undefined;
    return await validateResponse(response, { allowedStatuses, isAnswer, hasErrors, hasKeys });
  } catch (error) {
    const answer = recover?.((error as HttpError).response?.data);
    if (answer === undefined) throw createAndLogVellsError({ devNote: 'API', error });
    return answer;
  }
}
