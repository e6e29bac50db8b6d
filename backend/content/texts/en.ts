import type { Texts } from './texts.ts';

export const english: Texts = {
  all: 'Shop All',
  menu: { allOf: (name) => `All ${name}`, everythingFor: (name) => `Shop All ${name}` },
  carousels: {
    men: 'New for men',
    women: 'New for women',
    dresses: 'Dresses for warm days',
    shirts: 'Shirts with a past',
  },

  cards: {
    denim: { eyebrow: 'New this week', headline: 'Denim days are here', link: 'Shop new in' },
    coast: { eyebrow: 'New this week', headline: 'Dressed for any weather', link: 'Shop new in' },
    road: { eyebrow: 'Men', headline: 'Take the long way home', link: 'Shop men' },
    flannel: { eyebrow: 'Shirts', headline: 'Flannel season', link: 'Shop shirts' },
    kids: { eyebrow: 'Kids', headline: 'Ready for take-off', link: 'Shop kids' },
    nextDrop: { eyebrow: 'Next drop', headline: 'Old jeans, second life', link: 'See all drops' },
  },

  stories: {
    trucker: {
      eyebrow: 'The icon',
      headline: 'Two pockets, seven buttons',
      link: 'Read the story',
      cover: 'The chest pocket of a blue trucker jacket, seen from close by',
      detail: 'A man walks home in the evening, his jacket over his shoulder',
      copy: [
        '<h2>Made for the loading dock</h2><p>Nobody meant the trucker to be famous. It had to be short, to stay out of the way behind a wheel, and tough, because crates have corners. The two seams down the front keep the cloth from twisting. Everybody else just liked the look of them.</p>',
        '<h2>The first ten years are the hardest</h2><p>A new one is stiff. Wear it anyway: in the rain, on the bike, as a pillow. The elbows give in first, then the collar. One morning it hangs over the chair in your shape.</p>',
        '<p><b>Care:</b> wash it rarely, cold and inside out. Let it dry in the shade.</p>',
      ],
      products: 'Find yours',
      shop: 'Shop trucker jackets',
    },
    tailor: {
      eyebrow: 'Tailor shop',
      headline: 'Rosa can fix that',
      link: 'Come in',
      cover: 'A tailor at her sewing machine in front of a large window',
      detail: 'A dark patch on light jeans, held by rows of white stitches',
      copy: [
        '<h2>The best jeans are the ones you have</h2><p>Rosa has mended denim for twenty-two years. She has seen knees give out in kitchens, on skateboards and once, she says, at a proposal. “People apologise for the hole. I tell them that’s the good part.”</p>',
        '<h2>In by ten, home by five</h2><p>Hems, patches, pockets, a lost button: bring your pair in the morning and wear it home. Fancy stitches take longer. Rosa will not be rushed.</p>',
      ],
      shop: 'Find a tailor shop',
    },
    selvedge: {
      eyebrow: 'Look closer',
      headline: 'Follow the red line',
      link: 'Read the story',
      cover: 'Turned-up jeans with a white edge and a red thread in it',
      detail: 'Denim in many shades of blue, sewn together',
      copy: [
        '<h2>Turn up your hem</h2><p>A white edge with a red thread in it? Then the cloth comes from a narrow old loom that finishes its own edges. It weaves slowly, and never quite evenly. You won’t see that today. You will in two years, when it fades like no other.</p>',
        '<h2>How often to turn it up</h2><p>Once for sneakers. Twice for boots. Not at all on your first day at the bank.</p>',
      ],
      products: 'Made to fade',
      shop: 'Shop men’s jeans',
    },
    indigo: {
      eyebrow: 'From the vat',
      headline: 'Blue takes its time',
      link: 'Read the story',
      cover: 'Lengths of cloth on a line, from white to the darkest blue',
      detail: 'The chest pocket of a blue jacket, seen from close by',
      copy: [
        '<h2>First green, then blue</h2><p>Cloth leaves the indigo vat green. The blue arrives in the open air: one dip for a morning sky, six dips and an afternoon for midnight. “You can’t tell it to hurry,” says Meera, whose hands have been blue since she was nineteen.</p>',
        '<h2>No two alike</h2><p>The water, the wind, the hour: each leaves its mark. So the jacket you get will not be quite the one in the picture. It will be yours.</p>',
      ],
      products: 'Dyed deep',
      shop: 'See the jackets',
    },
    members: {
      eyebrow: 'Members',
      headline: 'First in line after dark',
      link: 'See how',
      cover: 'Somebody walks home through a city at night',
      detail: 'A jacket and jeans on a line in the evening sun',
      copy: [
        '<h2>You get the early key</h2><p>Members see new things before everybody else, and hear first when something rare comes back. No queue, no password of the day.</p>',
      ],
      shop: 'See your benefits',
    },
  },
  fits: {
    eyebrow: 'Find your fit',
    headline: 'Wide open',
    link: 'See the fits',

    wide: { eyebrow: 'Room to move', headline: 'Wide leg, high rise', link: 'Shop wide leg' },
    straight: { eyebrow: 'No detours', headline: 'Straight from waist to hem', link: 'Shop straight' },
    relaxed: { eyebrow: 'For long days', headline: 'Relaxed, never sloppy', link: 'Shop relaxed' },
  },

  sweepstakes: {
    rulesLink: 'See the rules',
    rules: 'No purchase necessary. One entry for each member. Ends on the last day of the month.',
    enter: ['Win a year of denim', 'Twelve pairs, one for each month, for one of our members.'],
    full: ['You are in already', 'One entry is all it takes. We have yours.'],
    success: ['Good luck', 'Your entry has arrived. If you win, we write to:'],
    error: ['That did not work', 'Your entry did not reach us. Please try again.'],
  },

  drops: {
    title: 'Drops',
    live: ['Live Now', 'Small runs. When they are gone, they are gone.'],
    coming: ['Coming Soon', 'Say the word, and we wake you when they land.'],
    past: ['Past Drops', 'The ones that got away.'],
    shop: 'SHOP NOW',
    indigo: ['The Indigo Workshop', 'Trucker jackets from the vat, each a blue of its own.'],
    wide: ['Wide Open', 'The widest leg we have ever cut.'],
    flannel: ['Flannel Season', 'Heavy checks from one small mill.'],
    dark: ['After Dark', 'Black on black. Members first.'],
    patched: ['Second Life', 'Old pairs, cut up and sewn together by our tailors.'],
  },

  lists: {
    men: ['Just in', 'New for men'],
    women: ['Just in', 'New for women'],
    dresses: ['Warm days', 'Dresses'],
    kids: ['Kids', 'Ready for anything'],
  },
};
