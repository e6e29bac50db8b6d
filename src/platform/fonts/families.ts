import { Arimo_400Regular } from '@expo-google-fonts/arimo/400Regular';
import { Arimo_400Regular_Italic } from '@expo-google-fonts/arimo/400Regular_Italic';
import { Arimo_700Bold } from '@expo-google-fonts/arimo/700Bold';
import { Arimo_700Bold_Italic } from '@expo-google-fonts/arimo/700Bold_Italic';
import { CourierPrime_400Regular } from '@expo-google-fonts/courier-prime/400Regular';
import { CourierPrime_400Regular_Italic } from '@expo-google-fonts/courier-prime/400Regular_Italic';
import { CourierPrime_700Bold } from '@expo-google-fonts/courier-prime/700Bold';
import { CourierPrime_700Bold_Italic } from '@expo-google-fonts/courier-prime/700Bold_Italic';
import { Inter_600SemiBold } from '@expo-google-fonts/inter/600SemiBold';
import { Overpass_300Light } from '@expo-google-fonts/overpass/300Light';
import { Overpass_400Regular } from '@expo-google-fonts/overpass/400Regular';
import { Overpass_400Regular_Italic } from '@expo-google-fonts/overpass/400Regular_Italic';
import { Overpass_700Bold } from '@expo-google-fonts/overpass/700Bold';
import { Overpass_700Bold_Italic } from '@expo-google-fonts/overpass/700Bold_Italic';
import { Overpass_900Black } from '@expo-google-fonts/overpass/900Black';
import type { FontFaceDefinition, FontSource } from 'expo-font';

/** Uses one font file for all weights, so that the browser does not make a bold font even bolder. */
const createFaceForAllWeights = (path: FontSource, style: 'normal' | 'italic' = 'normal'): FontFaceDefinition[] => [
  { path, weight: '100 900', style },
];
const createFaces = (regular: FontSource, bold: FontSource, italic: FontSource, boldItalic: FontSource) =>
  [
    { path: regular, weight: 400, style: 'normal' },
    { path: bold, weight: 700, style: 'normal' },
    { path: italic, weight: 400, style: 'italic' },
    { path: boldItalic, weight: 700, style: 'italic' },
  ] satisfies FontFaceDefinition[];

/** Free fonts, registered under the names of the licensed fonts that will replace them. */
export const fontFamilies: Record<string, FontFaceDefinition[]> = {
  Arial: createFaces(Arimo_400Regular, Arimo_700Bold, Arimo_400Regular_Italic, Arimo_700Bold_Italic),
  'Arial-BoldMT': createFaceForAllWeights(Arimo_700Bold),
  'Arial-ItalicMT': createFaceForAllWeights(Arimo_400Regular_Italic, 'italic'),
  'Arial-BoldItalicMT': createFaceForAllWeights(Arimo_700Bold_Italic, 'italic'),
  'Interstate-Regular': createFaceForAllWeights(Overpass_400Regular),
  'Interstate-Light': createFaceForAllWeights(Overpass_300Light),
  'Interstate-Bold': createFaceForAllWeights(Overpass_700Bold),
  'Interstate-RegularItalic': createFaceForAllWeights(Overpass_400Regular_Italic, 'italic'),
  'Interstate-BoldItalic': createFaceForAllWeights(Overpass_700Bold_Italic, 'italic'),
  'Interstate-Black': createFaceForAllWeights(Overpass_900Black),
  Courier: createFaces(
    CourierPrime_400Regular,
    CourierPrime_700Bold,
    CourierPrime_400Regular_Italic,
    CourierPrime_700Bold_Italic,
  ),
  'Courier-Bold': createFaceForAllWeights(CourierPrime_700Bold),
  'Courier-Oblique': createFaceForAllWeights(CourierPrime_400Regular_Italic, 'italic'),
  'Courier-BoldOblique': createFaceForAllWeights(CourierPrime_700Bold_Italic, 'italic'),
  'SFProText-Semibold': createFaceForAllWeights(Inter_600SemiBold),
  'SFProDisplay-Semibold': createFaceForAllWeights(Inter_600SemiBold),
};

/** The fonts of the first screens. */
export const startupFonts = ['Arial', 'Interstate-Regular', 'Interstate-Bold'];
