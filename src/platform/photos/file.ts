/** React Native's forms need only the address of a file. They read the file when they are sent. */
export const fileOf = async (uri: string): Promise<Blob> =>
  ({ uri, name: 'photo.jpg', type: 'image/jpeg' }) as unknown as Blob;
