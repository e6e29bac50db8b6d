import { vellsApiConfig } from '../apiConfig';
import { User } from '../user';

/** Removes the query from a URL, and replaces the host and personal data, so that the URL can be reported. */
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
