import { isRecord } from '@/core/isRecord';
import type { FacetRecord, NavigationLink } from '@/records/content';

/** The sales regions to which editors can restrict a content entry. */
const countriesByRegion = {
  'United States': 'US',
  'Western Europe': 'AT BE CH DE DK ES FI FR GB IE IT NL NO PL PT RU SE TR',
  Canada: 'CA',
  'Eastern Europe':
    'AD AL AM AZ BA BG BY CY CZ EE GE GI GR HR HU IS KZ LI LT LU LV MC MD ME MK MT RO RS SI SK SM UA XK',
  AMA: 'IN AU NZ JP KR SG CN HK TW MY TH PH ID',
};

export const getRegionFromCountry = (country: string) =>
  Object.entries(countriesByRegion).find(([, countries]) => countries.split(' ').includes(country))?.[0] ?? 'All';

function isJsonObject(text: string) {
  try {
    return isRecord(JSON.parse(text));
  } catch {
    return false;
  }
}

/**
 * Returns the query for content entries that are visible in the country. If `extraQuery` is a JSON object, the entries
 * must match it, too.
 */
export function createContentstackQuery(country = '', extraQuery = '', encode = false) {
  if (!country) return '';
  const restriction = (name: string, value: unknown) => ({ [`country_restrictions.${name}`]: value });
  const region = ['All', getRegionFromCountry(country), { $exists: false }];
  const conditions = [
    { $or: region.map((value) => restriction('region', value)) },
    {
      $and: [
        restriction('not_allowed', { $ne: country }),
        { $or: [restriction('allowed', country), restriction('allowed', [])] },
      ],
    },
  ].map((condition) => JSON.stringify(condition));
  if (isJsonObject(extraQuery)) conditions.unshift(extraQuery);
  const query = `{"$and":[${conditions.join()}]}`;
  return encode ? encodeURIComponent(query) : query;
}

/** @public For content requests without other conditions. The app creates all its queries in `cms.ts`. */
export const getQueryFromCountry = (country?: string) => createContentstackQuery(country);

/** Returns facets in the format that searches expect: "color:Blue:size:32". */
export const getFacets = (facets?: FacetRecord[] | null | '') =>
  (facets || []).map(({ facet_type, facet_value }) => `${facet_type}:${facet_value}`).join(':') || undefined;

/** @public For menus that cannot show expandable links. */
export const filterOutExpandableLink = (links: NavigationLink[]) =>
  links.filter((link) => link._content_type_uid !== 'vma_nav_expandable_link_v1');
