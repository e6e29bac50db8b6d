import { navigation } from '@/platform/navigation/navigation';
import { stage } from '@/platform/stage';

navigation.register('GalleryScreen', () => ({
  component: (require('./Gallery') as typeof import('./Gallery')).Gallery,
  options: { topBar: { visible: false, title: { text: 'Gallery' } } },
}));

stage.addButton('ui', 'Show what the platform draws', () => {
  void navigation.showModal({ component: { name: 'GalleryScreen' } });
});
