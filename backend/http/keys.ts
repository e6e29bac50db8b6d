import { type Call, Refusal } from './call.ts';

/** The services beside the commerce API open with keys of their own; `src/env/local.ts` gives the app the same. */
const microserviceKey = 'localmicroservices'.padEnd(40, '0');

export function requireMicroserviceKey({ headers }: Call) {
  if (headers['x-api-key'] !== microserviceKey) throw new Refusal(403, { message: 'Forbidden' });
}
