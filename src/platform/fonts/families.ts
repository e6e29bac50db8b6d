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
const anyWeight = (path: FontSource, style: 'normal' | 'italic' = 'normal'): FontFaceDefinition[] => [
  { path, weight: '100 900', style },
];
const family = (regular: FontSource, bold: FontSource, italic: FontSource, boldItalic: FontSource) =>
  [
    { path: regular, weight: 400, style: 'normal' },
    { path: bold, weight: 700, style: 'normal' },
    { path: italic, weight: 400, style: 'italic' },
    { path: boldItalic, weight: 700, style: 'italic' },
  ] satisfies FontFaceDefinition[];

/** Free fonts under the names of the licensed fonts that will replace them. */
export const families: Record<string, FontFaceDefinition[]> = {
  Arial: family(Arimo_400Regular, Arimo_700Bold, Arimo_400Regular_Italic, Arimo_700Bold_Italic),
  'Arial-BoldMT': anyWeight(Arimo_700Bold),
  'Arial-ItalicMT': anyWeight(Arimo_400Regular_Italic, 'italic'),
  'Arial-BoldItalicMT': anyWeight(Arimo_700Bold_Italic, 'italic'),
  'Interstate-Regular': anyWeight(Overpass_400Regular),
  'Interstate-Light': anyWeight(Overpass_300Light),
  'Interstate-Bold': anyWeight(Overpass_700Bold),
  'Interstate-RegularItalic': anyWeight(Overpass_400Regular_Italic, 'italic'),
  'Interstate-BoldItalic': anyWeight(Overpass_700Bold_Italic, 'italic'),
  'Interstate-Black': anyWeight(Overpass_900Black),
  Courier: family(
    CourierPrime_400Regular,
    CourierPrime_700Bold,
    CourierPrime_400Regular_Italic,
    CourierPrime_700Bold_Italic,
  ),
  'Courier-Bold': anyWeight(CourierPrime_700Bold),
  'Courier-Oblique': anyWeight(CourierPrime_400Regular_Italic, 'italic'),
  'Courier-BoldOblique': anyWeight(CourierPrime_700Bold_Italic, 'italic'),
  'SFProText-Semibold': anyWeight(Inter_600SemiBold),
  'SFProDisplay-Semibold': anyWeight(Inter_600SemiBold),
};

/** The fonts of the first screens. */
export const startupFonts = ['Arial', 'Interstate-Regular', 'Interstate-Bold'];
