import type { MediaRecord, NavigationLink } from '../../src/records/content.ts';
import { categorySize } from '../pictures/categories.ts';
import { editorialSize, type SceneName } from '../pictures/editorials.ts';

/** Everything that the editors write knows where its pictures are. */
export type Desk = {
  picture(scene: SceneName): MediaRecord;
  film(scene: SceneName): MediaRecord;
  category(id: string): NavigationLink['image_aem'];
};

export const openDesk = (origin: string): Desk => {
  const picture = (scene: SceneName): MediaRecord => {
    const { pxWidth, pxLength } = editorialSize(scene);
    return {
      displayFileType: 'IMAGE',
      imageBaseUrl: `${origin}/pictures/editorials/${scene}.jpg?fmt=jpg`,
      pxWidth,
      pxLength,
      aspectRatioWidth: pxWidth,
      aspectRatioLength: pxLength,
    };
  };
  return {
    picture,
    film(scene) {
      const still = picture(scene);
      const { pxWidth, pxLength } = still;
      const scene7VideoUrl = `${origin}/pictures/films/${scene}.mp4`;
      return { ...still, displayFileType: 'VIDEO', adaptiveVideoSet: [{ pxWidth, pxLength, scene7VideoUrl }] };
    },
    category: (id) => ({ imageBaseUrl: `${origin}/pictures/categories/${id}.jpg?fmt=jpg`, ...categorySize }),
  };
};
