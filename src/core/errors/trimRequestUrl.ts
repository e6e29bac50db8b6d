import { vellsApiConfig } from '../apiConfig';
import { User } from '../user';

/** An address as it may stand in reports and events: without its query, its host and the people in it. */
export function trimRequestUrl(url: string) {
  const { authTokenUrl, cybersourceFlexUrl, vellsApiBaseUrl, vellsDomain } = vellsApiConfig();
  const names: [string | undefined, string][] = [
    [authTokenUrl, '<authTokenUrl>'],
    [cybersourceFlexUrl, '<flex>'],
    [vellsApiBaseUrl, '<apiBase>'],
    [vellsDomain, '<domain>'],
    [User.getEmail(), '<uid>'],
    [User.getCustomerId(), '<customerGuid>'],
  ];
  return names
    .reduce((text, [part, name]) => (part ? text.replace(part, () => name) : text), url.replace(/\?.*/s, ''))
    .replace(/(\/users\/)[^/]+/, '$1<uid>')
    .replace(/(\/orders\/)[^/]+/, '$1<orderId>');
}
