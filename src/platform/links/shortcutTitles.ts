import { getLocales } from 'expo-localization';
import cs from '../../../assets/native/cs.json';
import da from '../../../assets/native/da.json';
import de from '../../../assets/native/de.json';
import en from '../../../assets/native/en.json';
import es from '../../../assets/native/es.json';
import fr from '../../../assets/native/fr.json';
import frCA from '../../../assets/native/fr-CA.json';
import it from '../../../assets/native/it.json';
import nl from '../../../assets/native/nl.json';
import pl from '../../../assets/native/pl.json';
import sv from '../../../assets/native/sv.json';

const translations: Record<string, typeof en> = { cs, da, de, es, fr, 'fr-CA': frCA, it, nl, pl, sv };

/** Returns the titles of the home-screen shortcuts in the phone's language. The iOS project contains the same texts. */
export function getShortcutTitles(): Record<string, string> {
  const [{ languageTag, languageCode }] = getLocales();
  return (translations[languageTag] ?? translations[languageCode ?? ''] ?? en).ios;
}
