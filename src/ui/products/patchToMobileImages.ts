const renditions = {
  Grid_Mobile: 'grid_mobile_full',
  Grid_Tablet: 'grid_tablet_full',
  Grid_Desktop: 'grid_desktop_full',
};

/** The image server has several sizes of each picture. The name of the size is between two "$" in the address. */
export const patchToMobileImages = ({ images }: { images?: { url?: string }[] }) =>
  Object.entries(renditions).map(([format, rendition]) => ({
    format,
    imageType: 'PRIMARY',
    url: images?.[0]?.url?.replace(/\$.*\$/s, () => `$${rendition}$`) ?? '',
  }));
