const renditions = {
  Grid_Mobile: 'grid_mobile_full',
  Grid_Tablet: 'grid_tablet_full',
  Grid_Desktop: 'grid_desktop_full',
};

/**
 * Returns the first picture in several sizes. The image server expects the name of the size between two "$" in the
 * address.
 */
export const patchToMobileImages = ({ images }: { images?: { url?: string }[] }) =>
  Object.entries(renditions).map(([format, rendition]) => ({
    format,
    imageType: 'PRIMARY',
    url: images?.[0]?.url?.replace(/\$.*\$/s, () => `$${rendition}$`) ?? '',
  }));
