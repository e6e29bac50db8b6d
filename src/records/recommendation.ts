export type ProductDetail = {
  productId: string;
  title: string;
  pc9Name: string;
  brand: string;
  color: string;
  colorGroup: string;
  colorName: string;
  gender: string;
  fit: string;
  fitName: string;
  productItemType: string;
  isocode: string;
  link: string;
  imageLink: string;
  regularPrice: number;
  softMarkPrice: number | null;
  hardMarkPrice: number | null;
};

export type Recommended = { pc9: string; rank: number; predictionSource: string; productDetail: ProductDetail };

export type SimilarProducts = { data: { getSimilarRecos: Recommended[] } };
export type CanadianHomeProducts = { data: { getRecommendations: Recommended[] } };

/** The services use two spellings for the same field: `image_URL` and `image_url`. */
export type AmericanHomeProducts = {
  final_recos: { cdhrecommendations: { recommendedProducts: (HomeProduct & { image_URL: string })[] }[] };
};
export type EuropeanHomeProducts = { recommendedProducts: (HomeProduct & { image_url: string })[] };
type HomeProduct = { id: string; name: string; regularprice: number };

export type CartRecommendation = {
  product_id: string;
  product_name: string;
  title: string;
  image_link: string;
  image_url: string;
  link: string;
  regular_price: number;
  soft_mark_price: number | null;
  hard_mark_price: number | null;
};

export type CartRecommendations = { cartProducts: CartRecommendation[] };
export type IndianRecommendations = { recs: CartRecommendation[] };
