/*
 * Composes the app's larger pictures as SVG text from garments and basic shapes. The helpers draw
 * objects in their own coordinates, and the exported records place them on a backdrop. Shapes are
 * painted in the order of the arguments: usually the backdrop, then the objects, then a floor or
 * shelf over their lower edge, and the dark gradient last where text needs it. main.ts uses the
 * keys as file names and draws these records at double size, the scenes as JPEG and the others as
 * PNG. films.ts also reads two of the scenes, so a renamed key must change there too.
 */
import {
  drawFoldedGarment,
  drawHanger,
  drawJacket,
  drawJeans,
  drawShirt,
  drawTee,
  drawTote,
  garmentColors,
} from './garments.ts';
import {
  addShadow,
  disc,
  drawDenim,
  drawStitches,
  drawTwillLines,
  gradientRect,
  moveAndScale,
  path,
  pictureColors,
  rect,
  type Size,
  svg,
} from './svg.ts';

/**
 * At double size this gives 780 by 1688 pixels. The rails and floors repeat the 390 as a plain
 * number, and floors end at 844: one that starts at 408 is 436 high. Change those numbers together
 * with this size.
 */
const screenSize = { width: 390, height: 844 };
/**
 * The notification picture splits this width by hand: the close-up starts at 208 and is 182 wide,
 * which ends at 390. Its clip path keeps the jacket, enlarged 3.9 times, out of the left part.
 */
const pageSize = { width: 390, height: 330 };
/**
 * The stitch lines on the cards run to x 340, the full width. In the store picture seven garments
 * hang 52 apart, with their middles from 20 to 332, so the outer ones run past the edges on
 * purpose of filling the rail.
 */
const cardSize = { width: 340, height: 200 };
/**
 * Objects stand on shelves through matching numbers. In navFallback1 the lowest garment ends at
 * 172 + 34 × 1.12, about 210, where the shelf starts.
 */
const tileSize = { width: 360, height: 240 };

/** Darkens the lower part of a picture, because text stands on it. */
const darkenLowerPart = ({ width, height }: Size, from = 0.45) => {
  // The rect finds its gradient by this id, so gradients that differ within one SVG need different
  // ids. A full screen with the default start gets dusk39084445.
  const id = `dusk${width}${height}${from * 100}`;
  // The picture stays clear down to the start, and is almost covered 0.3 further on. On a screen
  // 844 high, the default darkens from about y 380 and reaches .86 at 633. Keep the start below
  // 0.7, so that the middle stop comes before the last one.
  return (
    `<linearGradient id="${id}" x2="0" y2="1"><stop offset="${from}" stop-color="${pictureColors.denim700}" stop-opacity="0"/><stop offset="${from + 0.3}" stop-color="${pictureColors.denim700}" stop-opacity=".86"/><stop offset="1" stop-color="${pictureColors.darkBlue}" stop-opacity=".96"/></linearGradient>` +
    rect(0, 0, width, height, `url(#${id})`)
  );
};

const drawClothesRail = (y: number, width: number, color: string) =>
  rect(0, y, width, 6, color, 'rx="3"') + rect(0, y, width, 2, pictureColors.white, 'opacity=".35"');

/**
 * Here x is the middle of the garment and y the top of the hanger's field. The field width must be
 * the garment's own width before scaling: 160 for jeans, 200 for shirts and T-shirts, 240 for
 * jackets. With x 195 and scale 1.55, a jacket runs from 195 - 120 × 1.55 = 9 to 381. The garment
 * hangs 22 lower and is painted after the hanger, so that it covers the arms and leaves the hook
 * visible.
 */
const drawHangingGarment = (
  x: number,
  y: number,
  scale: number,
  garment: string,
  fieldWidth: number,
  color = pictureColors.denim300,
) =>
  moveAndScale(x, y, scale, moveAndScale(-50, 0, 1, drawHanger(color)) + moveAndScale(-fieldWidth / 2, 22, 1, garment));

/**
 * The ends lie far from the loop so that they can leave the picture. At x 122 and scale 2.6 the
 * ribbon runs from -34 to 434, past both edges of a screen 390 wide. The line's width is in the
 * same units as the path, so it grows with the scale.
 */
const drawRibbonLoop = (x: number, y: number, scale: number, color: string, width = 3) =>
  moveAndScale(
    x,
    y,
    scale,
    path(
      'M-60 28H2C18 28 35 22 35 12A11 10 0 0 0 13 12C13 22 30 28 46 28H120',
      'none',
      `stroke="${color}" stroke-width="${width}"`,
    ),
  );

/**
 * The scale comes first here, unlike in the other helpers. The order gives depth: the box and its
 * flaps, the dark opening, the garment, and then the front from y 46 down. The garment is 150
 * wide, so 15 on each side centres it in the 180 of the box. The flaps stick out by 26 on both
 * sides, which the caller must leave room for.
 */
const drawParcel = (scale: number, x: number, y: number) =>
  moveAndScale(
    x,
    y,
    scale,
    path('M0 40H180V132Q180 138 174 138H6Q0 138 0 132Z', '#C9A77C') +
      path('M0 40 -26 62 8 70 22 40Z', '#B99466') +
      path('M180 40 206 62 172 70 158 40Z', '#B99466') +
      rect(0, 40, 180, 10, '#A98457') +
      moveAndScale(15, 10, 1, drawFoldedGarment(garmentColors.middle)) +
      rect(0, 46, 180, 92, '#C9A77C') +
      `<text x="90" y="102" text-anchor="middle" font-family="Interstate-Bold" font-size="25" letter-spacing="1" fill="${pictureColors.denim}">VELL’S</text>` +
      drawStitches('M40 112H140', pictureColors.denim, 1.6),
  );

/**
 * The first colour lies at the bottom, and y is the top of that piece. Each further piece moves up
 * by 34, the height of a folded garment, and odd ones shift 3 to the right so that the pile looks
 * uneven. Six pieces from y 392 at scale 1.62 reach up to 392 - 5 × 34 × 1.62, about 117.
 */
const drawClothesStack = (x: number, y: number, scale: number, ...colors: (keyof typeof garmentColors)[]) =>
  moveAndScale(
    x,
    y,
    scale,
    colors
      .map((color, step) => moveAndScale(step % 2 ? 3 : 0, step * -34, 1, drawFoldedGarment(garmentColors[color])))
      .join(''),
  );

/**
 * The leaves turn around their lower tip at y 44, and the pot follows to cover the tips, because
 * it starts at y 40. Turns that divide by 4, here -52 and -28, get the darker green.
 */
const drawPlant = (x: number, y: number, scale: number) =>
  moveAndScale(
    x,
    y,
    scale,
    [-52, -28, -6, 18, 42]
      .map((turn) =>
        moveAndScale(30, 44, 1, path('M0 0Q-14-34 0-72Q14-34 0 0Z', turn % 4 ? '#5E8A78' : '#4B7665'), turn),
      )
      .join('') + path('M8 40H52L47 82Q30 87 13 82Z', pictureColors.white),
  );

/**
 * Only the horizontal places follow the width; the heights are fixed, from 30 to 256. Each window
 * needs 128 from its side and the door 68 in the middle, so below 324 they would overlap. At 390
 * the door runs from 161 to 229.
 */
const drawStoreFront = (width: number) => {
  // The goods use the coordinates of the whole front, not of the window, and nothing crops them,
  // so they must fit between x and x + 104. The frame is drawn after them to stay on top.
  const window = (x: number, goods: string) =>
    rect(x, 96, 104, 128, '#F5EFE3') +
    goods +
    rect(x, 96, 104, 128, 'none', `stroke="${pictureColors.denim700}" stroke-width="4"`);
  return (
    rect(0, 30, width, 220, pictureColors.denim) +
    rect(0, 30, width, 10, pictureColors.denim400) +
    `<text x="${width / 2}" y="76" text-anchor="middle" font-family="Interstate-Bold" font-size="30" letter-spacing="3" fill="${pictureColors.white}">VELL’S</text>` +
    window(
      24,
      moveAndScale(40, 112, 0.36, drawJacket(garmentColors.light)) +
        moveAndScale(82, 152, 0.26, drawJeans(garmentColors.dark)) +
        moveAndScale(34, 208, 0.34, drawFoldedGarment(garmentColors.red)),
    ) +
    window(
      width - 128,
      moveAndScale(width - 124, 116, 0.29, drawTee(garmentColors.grey)) +
        moveAndScale(width - 78, 124, 0.32, drawJeans(garmentColors.middle)),
    ) +
    rect(width / 2 - 34, 96, 68, 154, '#E9DFCB') +
    rect(width / 2 - 34, 96, 68, 154, 'none', `stroke="${pictureColors.denim700}" stroke-width="4"`) +
    rect(width / 2 + 18, 166, 4, 26, pictureColors.denim700, 'rx="2"') +
    rect(0, 250, width, 6, pictureColors.denim200)
  );
};

/**
 * The fill is mostly transparent, so the denim below shows through and the pocket looks like the
 * same cloth. It therefore needs a background first. The pocket is 150 wide and 172 high before
 * scaling; walletCard puts it at y -40, so that the card's edge cuts off its top.
 */
const drawPocket = (x: number, y: number, scale: number) =>
  moveAndScale(
    x,
    y,
    scale,
    path('M0 0H150V130L75 172 0 130Z', pictureColors.denim700, 'opacity=".28"') +
      drawStitches(
        'M6 7H144M6 14H144M6 18V127L75 165 144 127V18M11 18V124L75 159 139 124V18',
        pictureColors.thread,
        2,
      ) +
      disc(4, 4, 4.5, pictureColors.thread) +
      disc(146, 4, 4.5, pictureColors.thread),
  );

/**
 * The cloth goes first because it fills the whole size and would hide anything painted before it.
 */
const createDenimPicture = (size: Size, color: string, scale: number, ...shapes: string[]) =>
  svg(size, drawDenim(size, color, scale), ...shapes);

/** Pictures that fill a screen, a card or a tile. */
export const scenePictures = {
  intro_2: svg(
    screenSize,
    gradientRect(screenSize, { from: '#C9D6E1', to: '#93ABC0' }),
    drawClothesRail(92, 390, pictureColors.denim400),
    addShadow(drawHangingGarment(195, 70, 1.55, drawJacket(garmentColors.middle), 240, pictureColors.denim700)),
    darkenLowerPart(screenSize),
  ),
  intro_3: svg(
    screenSize,
    gradientRect(screenSize, { from: '#E8E3DA', to: '#CFC6B8' }),
    drawClothesRail(92, 390, pictureColors.denim400),
    addShadow(
      drawHangingGarment(62, 70, 1.2, drawJeans(garmentColors.light), 160) +
        drawHangingGarment(328, 70, 1.2, drawJeans(garmentColors.black), 160) +
        drawHangingGarment(195, 70, 1.36, drawJeans(garmentColors.dark), 160),
    ),
    darkenLowerPart(screenSize),
  ),
  intro_4: svg(
    screenSize,
    gradientRect(screenSize, { from: '#D9E2E9', to: '#B4C4D2' }),
    drawPlant(292, 168, 1.15),
    addShadow(drawClothesStack(52, 392, 1.62, 'dark', 'light', 'middle', 'ecru', 'black', 'red')),
    rect(0, 446, 390, 14, '#B99466'),
    rect(0, 460, 390, 384, '#9FB2C2'),
    darkenLowerPart(screenSize),
  ),
  intro_loyalty_2: svg(
    screenSize,
    gradientRect(screenSize, { from: '#EDE4D3', to: '#D6C6A8' }),
    disc(195, 268, 150, pictureColors.white, 'opacity=".45"'),
    addShadow(drawParcel(1.32, 76, 226)),
    rect(0, 408, 390, 436, '#BFAE90'),
    darkenLowerPart(screenSize),
  ),
  intro_loyalty_3: createDenimPicture(
    screenSize,
    '#274A77',
    1.3,
    drawPocket(58, 132, 1.84),
    drawRibbonLoop(122, 208, 2.6, pictureColors.thread, 4),
    darkenLowerPart(screenSize),
  ),
  intro_loyalty_4: svg(
    screenSize,
    gradientRect(screenSize, { from: '#F3DFC1', to: '#B9C9D6' }),
    moveAndScale(-8, 110, 1.04, drawStoreFront(390)),
    rect(0, 376, 390, 468, '#8C99A8'),
    darkenLowerPart(screenSize),
  ),
  interstitial: svg(
    screenSize,
    gradientRect(screenSize, { from: '#D7E0E8', to: '#A9BCCC' }),
    drawClothesRail(150, 390, pictureColors.denim400),
    addShadow(
      drawHangingGarment(60, 128, 1.06, drawShirt(garmentColors.ecru), 200) +
        drawHangingGarment(330, 128, 1.06, drawShirt(garmentColors.red), 200) +
        drawHangingGarment(195, 128, 1.3, drawJacket(garmentColors.dark), 240),
    ),
    darkenLowerPart(screenSize, 0.4),
  ),
  walletCard: createDenimPicture(
    cardSize,
    pictureColors.denim,
    0.8,
    drawStitches('M0 150H340M0 156H340', pictureColors.thread, 1.8),
    drawPocket(236, -40, 0.9),
  ),
  defaultVoucher: createDenimPicture(cardSize, '#8F1226', 0.8, drawStitches('M0 150H340M0 156H340', '#F0C9CF', 1.8)),
  defaultStoreImage: svg(
    cardSize,
    gradientRect(cardSize, { from: '#5B7391', to: '#2D4568' }),
    drawClothesRail(24, 340, pictureColors.denim200),
    (['light', 'ecru', 'dark', 'grey', 'middle', 'red', 'light'] as const)
      .map((dye, place) =>
        drawHangingGarment(
          20 + place * 52,
          12,
          0.62,
          place % 2 ? drawTee(garmentColors[dye]) : drawJacket(garmentColors[dye]),
          place % 2 ? 200 : 240,
          pictureColors.denim100,
        ),
      )
      .join(''),
    rect(0, 0, 340, 200, pictureColors.denim700, 'opacity=".5"'),
  ),
  navFallback1: svg(
    tileSize,
    gradientRect(tileSize, { from: '#DCE5EC', to: '#B7C7D5' }),
    addShadow(drawClothesStack(96, 172, 1.12, 'dark', 'middle', 'light', 'ecru')),
    rect(0, 210, 360, 30, '#93A9BC'),
  ),
  navFallback2: svg(
    tileSize,
    gradientRect(tileSize, { from: '#EFE9DE', to: '#D8CDBB' }),
    drawClothesRail(22, 360, pictureColors.denim400),
    addShadow(
      drawHangingGarment(72, 8, 0.78, drawJacket(garmentColors.light), 240) +
        drawHangingGarment(288, 8, 0.78, drawJacket(garmentColors.black), 240) +
        drawHangingGarment(180, 8, 0.86, drawJacket(garmentColors.middle), 240),
    ),
  ),
  navFallback3: svg(
    tileSize,
    gradientRect(tileSize, { from: '#F1D9DC', to: '#DDB4BA' }),
    addShadow(
      moveAndScale(10, 36, 0.94, drawTee(garmentColors.white), -5) +
        moveAndScale(170, 22, 0.94, drawTee(garmentColors.red), 5),
    ),
  ),
  navFallback4: svg(
    tileSize,
    gradientRect(tileSize, { from: '#E3E6EA', to: '#C3C9D1' }),
    addShadow(
      moveAndScale(54, 30, 1, drawTote('#EFEAE0', pictureColors.denim)) +
        moveAndScale(206, 80, 0.72, drawTote(pictureColors.denim, '#B7C7D5')),
    ),
    rect(0, 208, 360, 32, '#A9B2BD'),
  ),
  navFallback5: createDenimPicture(
    tileSize,
    '#2F5583',
    1,
    drawPocket(105, 34, 1),
    drawStitches('M0 18H360M0 24H360', pictureColors.thread, 2),
  ),
};

/** Pictures for pages that ask the shopper for something. They stand above the text. */
export const onboardingPictures = {
  welcomeOnboardingScreen: svg(
    pageSize,
    gradientRect(pageSize, { from: '#E6ECF1', to: '#C7D4DF' }),
    drawClothesRail(34, 390, pictureColors.denim400),
    addShadow(drawHangingGarment(195, 18, 1.06, drawJacket(garmentColors.middle), 240, pictureColors.denim700)),
  ),
  notificationOnboardingScreen: svg(
    pageSize,
    gradientRect(pageSize, { from: '#EFE9DE', to: '#DDD2C0' }),
    // A man, visible up to his chin
    path('M78 0H124V46Q101 66 78 46Z', pictureColors.skin),
    path('M74 40Q101 70 128 40L132 280H70Z', pictureColors.white),
    moveAndScale(13, 274, 1.1, drawJeans(garmentColors.dark)),
    addShadow(moveAndScale(-38, 28, 1.16, drawJacket(garmentColors.middle))),
    // The same jacket, seen from close up
    `<clipPath id="near"><rect x="208" y="0" width="182" height="330"/></clipPath><g clip-path="url(#near)">`,
    rect(208, 0, 182, 330, garmentColors.middle.cloth),
    moveAndScale(-82, -230, 3.9, drawJacket(garmentColors.middle)),
    '</g>',
    rect(205, 0, 6, 330, pictureColors.white),
  ),
  locationOnboardingScreen: svg(
    pageSize,
    gradientRect(pageSize, { from: '#E6ECF1', to: '#C7D4DF' }),
    moveAndScale(55, -8, 1.4, drawTee(garmentColors.white)),
    path('M172 0H218V24Q195 41 172 24Z', pictureColors.skinDark),
    addShadow(drawParcel(1.06, 100, 142)),
    path('M66 112Q70 214 104 236L122 214Q102 182 104 110Z', pictureColors.skinDark),
    path('M324 112Q320 214 286 236L268 214Q288 182 286 110Z', pictureColors.skinDark),
  ),
  appTrackingTransparencyScreen: svg(
    pageSize,
    gradientRect(pageSize, { from: '#F3E6D0', to: '#CBD7E1' }),
    moveAndScale(0, 26, 1, drawStoreFront(390)),
    rect(0, 282, 390, 48, pictureColors.denim100),
    rect(0, 0, 390, 330, pictureColors.white, 'opacity=".18"'),
    addShadow(path('M195 262C164 222 148 202 148 174A47 47 0 0 1 242 174C242 202 226 222 195 262Z', pictureColors.red)),
    disc(195, 174, 18, pictureColors.white),
  ),
  launchOnboardingScreen: svg(
    pageSize,
    gradientRect(pageSize, { from: '#E9E4DB', to: '#D3CABB' }),
    drawClothesRail(34, 390, pictureColors.denim400),
    addShadow(
      drawHangingGarment(62, 18, 0.92, drawShirt(garmentColors.ecru), 200) +
        drawHangingGarment(328, 18, 0.92, drawJeans(garmentColors.light), 160) +
        drawHangingGarment(196, 18, 1, drawJacket(garmentColors.dark), 240),
    ),
  ),
};

/**
 * Both gold pictures share this gradient but pass their own size, which must equal the size of the
 * svg around it. Their four ribbons each move 9 right and 5 down from the one before, which makes
 * a band of parallel lines.
 */
const createGoldLoopBackground = (size: Size) =>
  gradientRect(size, { from: '#1B3A6B', to: pictureColors.darkBlue, turn: 35 });

/** Backgrounds and objects with flat colours. */
export const flatPictures = {
  goldLoopCardBackground: svg(
    { width: 420, height: 200 },
    createGoldLoopBackground({ width: 420, height: 200 }),
    ...[0, 1, 2, 3].map((step) => drawRibbonLoop(150 + step * 9, 8 + step * 5, 5, pictureColors.thread, 0.5)),
  ),
  goldLoopWalletCard: svg(
    cardSize,
    createGoldLoopBackground(cardSize),
    ...[0, 1, 2, 3].map((step) => drawRibbonLoop(110 + step * 9, 8 + step * 5, 5, pictureColors.thread, 0.5)),
  ),
  greyBackground: svg(
    { width: 390, height: 200 },
    gradientRect({ width: 390, height: 200 }, { from: pictureColors.lightGrey, to: pictureColors.dullGrey }),
    ...[0, 1, 2].map((step) => drawRibbonLoop(190 + step * 10, 20 + step * 6, 4.6, pictureColors.outlinedGrey, 0.6)),
  ),
  primaryButtonBG: svg(
    { width: 343, height: 48 },
    drawTwillLines({ width: 343, height: 48 }, pictureColors.denim, 0.5),
  ),
};
