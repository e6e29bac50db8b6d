import type { Photo, Review, ReviewStatistics } from '../../src/records/review.ts';
import { productViews } from '../catalogue/images.ts';
import type { Style } from '../catalogue/styles.ts';
import { seededInteger, seededPick, seededRandom } from '../random.ts';

type Opinion = { stars: readonly number[]; title: string; text: string };

// biome-ignore format: a table
const opinions: Opinion[] = [
  { stars: [5], title: 'Hard to take off', text: 'I have worn these almost every day since they came. They hold their shape and look better after every wash.' },
  { stars: [5], title: 'Exactly as pictured', text: 'Fabric, cut and shade are just what the pictures show. Shipping took three days.' },
  { stars: [5, 4], title: 'Great fit', text: 'True to size for me. Comfortable from the first day, no breaking in.' },
  { stars: [4], title: 'Very good, a touch long', text: 'Lovely quality. I had the hem taken up a little, apart from that I would change nothing.' },
  { stars: [4], title: 'Two summers later', text: 'I wanted to wait with this review until I knew how it ages. After two summers, countless washes and one bicycle accident the seams are as straight as on the first day. The knees have faded a little and look all the better for it. The pockets are deep enough for a phone. If they made it in green I would order a second one today, and a third for my brother.' },
  { stars: [4], title: 'Solid', text: 'Sturdy seams, good weight. It runs slightly large, so think about going down one size.' },
  { stars: [3], title: 'Good, not great', text: 'The fabric is nice but thinner than I expected. I am keeping it for summer.' },
  { stars: [3], title: 'Order a size up', text: 'Looks good, but it is tighter than the same size in other styles.' },
  { stars: [2], title: 'Darker than pictured', text: 'Well made, but a good deal darker than on my screen. Sent it back, which was easy.' },
  { stars: [1], title: 'Button came off', text: 'A button came off after the second wash. The store replaced it without any fuss, still disappointing.' },
];

const nicknames = [
  'DenimDan',
  'mara_k',
  'Cole1987',
  'JustineP',
  'bluejay',
  'T. Okafor',
  'northbeach',
  'LenaW',
  'rodeo',
  'Priya',
];
const towns = ['Portland, OR', 'Austin, TX', 'Chicago, IL', 'Brooklyn, NY', 'San Diego, CA', undefined];

/** What reviewers can say about themselves, with the ids of the review service. */
const reviewerTraits = {
  Height: ['Under5', '50to55', '56to60', '61to65', 'Over65'],
  Weight: ['100to120', '120to140', '140to160', '160to180', '180to200', '200to220'],
  BodyType: ['Apple', 'Curvy', 'Hourglass', 'LongAndLean', 'Slender', 'Petite'],
};

const fitDimension = { Id: 'Fit', Label: 'Fit', MinLabel: 'Very Small', MaxLabel: 'Very Big', ValueRange: 7 };

// Dates are counted back from a fixed day, so the list is the same after each start.
const newestDate = Date.UTC(2026, 5, 30);

/** The photos of reviewers are pictures of the product. `withFullPhotoUrls` adds the host to their addresses. */
function createPhoto(style: Style, seed: string, at: number): Photo {
  const view = productViews[at % productViews.length];
  const address = (width: number) =>
    `/pictures/products/${seededPick(style.items, seed).code}-${view}.jpg?wid=${width}`;
  const Sizes = {
    thumbnail: { Url: address(150) },
    normal: { Url: address(533) },
    large: { Url: address(1200) },
  };
  return { Id: seed.replaceAll(' ', '-'), Caption: '', Sizes };
}

function createReview(style: Style, number: number): Review {
  const seed = `${style.code} review ${number}`;
  const Rating = Math.min(5, Math.max(1, Math.round(style.rating + (seededRandom(`${seed} mood`) ** 2 - 0.15) * -3)));
  const opinion = seededPick(
    opinions.filter(({ stars }) => stars.includes(Rating)),
    seed,
  );
  const answers = Object.entries(reviewerTraits).map(([Id, values]) => {
    const Value = seededPick(values, `${seed} ${Id}`);
    return [Id, { Id, Value, ValueLabel: Value, DimensionLabel: Id }] as const;
  });
  return {
    Id: `${style.code}${String(number).padStart(3, '0')}`,
    ProductId: style.items[0]?.code ?? style.code,
    Title: opinion.title,
    ReviewText: opinion.text,
    Rating,
    UserNickname: seededPick(nicknames, `${seed} name`),
    UserLocation: seededPick(towns, `${seed} town`),
    IsRecommended: Rating > 3,
    IsSyndicated: false,
    Badges: {},
    SubmissionTime: new Date(newestDate - number * 5.3 * 24 * 3600 * 1000 - seededInteger(0, 9e7, seed)).toISOString(),
    TotalPositiveFeedbackCount: seededInteger(0, 12, `${seed} yes`),
    TotalNegativeFeedbackCount: seededInteger(0, 3, `${seed} no`),
    TotalInappropriateFeedbackCount: 0,
    ContextDataValues: seededRandom(`${seed} open`) < 0.7 ? Object.fromEntries(answers) : {},
    SecondaryRatings: { Fit: { ...fitDimension, Value: seededInteger(2, 6, `${seed} fit`), ValueLabel: null } },
    Photos: Array.from(
      { length: seededRandom(`${seed} photos`) < 0.3 ? seededInteger(1, 3, `${seed} how many`) : 0 },
      (_, at) => createPhoto(style, `${seed} photo ${at}`, at),
    ),
  };
}

const reviewsByStyle = new Map<Style, readonly Review[]>();

/** All colours of a style have the same reviews. The newest comes first. */
export function reviewsOf(style: Style): readonly Review[] {
  let reviews = reviewsByStyle.get(style);
  if (!reviews) {
    const count =
      style.line.giftCard || style.saleState === 'comingSoon' ? 0 : seededInteger(0, 34, `${style.code} reviews`);
    reviews = Array.from({ length: count }, (_, i) => createReview(style, i));
    reviewsByStyle.set(style, reviews);
  }
  return reviews;
}

const average = (values: number[]): number => values.reduce((sum, value) => sum + value, 0) / values.length;

export function statisticsOf(reviews: readonly Review[]): ReviewStatistics {
  const count = <Value>(values: Value[]) =>
    [...Map.groupBy(values, (value) => value)].map(([value, all]) => [value, all.length] as const);
  const contexts = Map.groupBy(
    reviews.flatMap(({ ContextDataValues }) => Object.values(ContextDataValues)),
    ({ Id }) => Id,
  );
  const fits = reviews.flatMap(({ SecondaryRatings }) => SecondaryRatings.Fit?.Value ?? []);
  return {
    AverageOverallRating: reviews.length ? average(reviews.map(({ Rating }) => Rating)) : null,
    TotalReviewCount: reviews.length,
    RecommendedCount: reviews.filter(({ IsRecommended }) => IsRecommended).length,
    NotRecommendedCount: reviews.filter(({ IsRecommended }) => IsRecommended === false).length,
    RatingDistribution: count(reviews.map(({ Rating }) => Rating)).map(([RatingValue, Count]) => ({
      RatingValue,
      Count,
    })),
    ContextDataDistribution: Object.fromEntries(
      [...contexts].map(([Id, answers]) => [
        Id,
        { Id, Label: Id, Values: count(answers.map(({ Value }) => Value)).map(([Value, Count]) => ({ Value, Count })) },
      ]),
    ),
    SecondaryRatingsAverages: fits.length ? { Fit: { ...fitDimension, AverageRating: average(fits) } } : {},
  };
}
