import { palette } from './palette';

/**
 * The names under which the fonts are registered. "Arial" supports `fontWeight` and `fontStyle`. Each other font has
 * only one weight and one style.
 */
export const fontFamily = {
  arial: 'Arial',
  arialBold: 'Arial-BoldMT',
  arialItalic: 'Arial-ItalicMT',
  arialBoldItalic: 'Arial-BoldItalicMT',
  interstate: 'Interstate-Regular',
  interstateLight: 'Interstate-Light',
  interstateBold: 'Interstate-Bold',
  interstateItalic: 'Interstate-RegularItalic',
  interstateBoldItalic: 'Interstate-BoldItalic',
  sfprotextSemiBold: 'SFProText-Semibold',
  sfprodisplaySemiBold: 'SFProDisplay-Semibold',
} as const;

export const typography = {
  paragraph: { fontFamily: fontFamily.arial, fontSize: 16, letterSpacing: 1, lineHeight: 24, color: palette.black },
  paragraphBold: {
    fontFamily: fontFamily.arialBold,
    fontSize: 16,
    letterSpacing: 1,
    lineHeight: 24,
    color: palette.black,
  },
  instruction: { fontFamily: fontFamily.arial, fontSize: 9, letterSpacing: 1, lineHeight: 16, color: palette.black },
  meta: { fontFamily: fontFamily.arial, fontSize: 12, letterSpacing: 1, lineHeight: 16, color: palette.black },
  info: { fontFamily: fontFamily.arial, fontSize: 12, letterSpacing: 1, lineHeight: 16, color: palette.grey },
  metaBold: {
    fontFamily: fontFamily.arial,
    fontWeight: 'bold',
    fontSize: 12,
    letterSpacing: 1,
    lineHeight: 16,
    color: palette.black,
  },
  header5: { fontFamily: fontFamily.arial, fontSize: 16, letterSpacing: 0, lineHeight: 24, color: palette.black },
  header4: {
    fontFamily: fontFamily.interstateBold,
    fontSize: 12,
    letterSpacing: 1,
    lineHeight: 16,
    color: palette.black,
  },
  header3: {
    fontFamily: fontFamily.interstateBold,
    fontSize: 16,
    letterSpacing: 1.5,
    lineHeight: 20,
    color: palette.black,
  },
  header2: {
    fontFamily: fontFamily.interstateBold,
    fontSize: 24,
    letterSpacing: 1.5,
    lineHeight: 28,
    color: palette.black,
  },
  header1: {
    fontFamily: fontFamily.interstateBold,
    fontSize: 32,
    letterSpacing: 2.5,
    lineHeight: 40,
    color: palette.black,
  },
  signpost: {
    fontFamily: fontFamily.interstateBold,
    fontSize: 72,
    letterSpacing: 8,
    lineHeight: 72,
    color: palette.white,
  },
  productPrice: { fontFamily: fontFamily.arial, fontWeight: 'bold', fontSize: 12 },
  productOldPrice: { fontFamily: fontFamily.arial, fontSize: 12, color: palette.grey },
  formNotice: { fontFamily: fontFamily.arial, fontSize: 10, letterSpacing: 0.83, lineHeight: 16, color: palette.grey },
  subTitle: { fontFamily: fontFamily.arial, fontSize: 12, color: palette.grey },
  amountCard: {
    fontFamily: fontFamily.interstateBold,
    fontWeight: 'bold',
    fontSize: 54,
    letterSpacing: 0,
    color: palette.white,
  },
  light: { fontFamily: fontFamily.arial, fontSize: 12, letterSpacing: 1, lineHeight: 18, color: palette.white },
  italic: { fontFamily: fontFamily.arialItalic, fontSize: 12, letterSpacing: 1, lineHeight: 16, color: palette.black },
} as const;

export type TextStyleName = keyof typeof typography;
