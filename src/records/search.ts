import type { ProductTile } from './product';

export type FacetValue = {
  code: string;
  name: string;
  count: number;
  selected: boolean;
  /** The whole search query with this value added, or removed if it is selected now. */
  query: { query: { value: string }; url: string };
};

export type Facet = {
  code: string;
  name: string;
  priority: number;
  category: boolean;
  multiSelect: boolean;
  values: FacetValue[];
};

export type Sort = { code: string; name: string; selected: boolean };

export type Pagination = {
  /** The first page is 0. */
  currentPage: number;
  pageSize: number;
  totalPages: number;
  totalResults: number;
  sort: string;
};

export type ProductList = {
  products: ProductTile[];
  pagination: Pagination;
  sorts: Sort[];
  facets: Facet[];
  breadcrumbs: { facetCode: string; facetName: string; facetValueCode: string; facetValueName: string }[];
  /**
   * Contains the search text, the sorting, and pairs of facet and value, separated by colons:
   * "shirt:relevance:color:Blue".
   */
  currentQuery: { query: { value: string }; url: string };
  categoryCode?: string;
  categoryName?: string;
  freeTextSearch: string;
  /** A page of the web shop that the app should open instead of the product list. */
  keywordRedirectUrl?: string;
  spellingSuggestion?: { suggestion: string; query: string };
};

export type Suggestions = { suggestions: { value: string }[] };

export type MostSearched = { country_code: string; brand: string; locale: string; most_searched: string[] };

export type PopularProducts = {
  country_code: string;
  brand: string;
  locale: string;
  popular_products: { pc9: string; desc: string; image_url: string; price: number; currency: string }[];
};
