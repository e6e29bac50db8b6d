import { loadFonts } from '@/platform/fonts';
import { navigation } from '@/platform/navigation';
import { stage } from '@/platform/stage';
import { toggleErrorDetails } from '@/ui/controls/ErrorLabel';

navigation.register('CatalogueScreen', () => ({
  component: (require('./CatalogueScreen') as typeof import('./CatalogueScreen')).CatalogueScreen,
  options: { topBar: { visible: false, title: { text: 'Catalogue' } } },
}));

stage.addButton('design', 'Open the catalogue', async () => {
  await loadFonts();
  await navigation.showModal({ component: { name: 'CatalogueScreen' } });
});

stage.addButton('design', 'Show what is behind errors, or stop it', () => toggleErrorDetails());
