/** React Native's forms take a file by its address and read it when they are sent. */
export const fileOf = async (uri: string): Promise<Blob> =>
  ({ uri, name: 'photo.jpg', type: 'image/jpeg' }) as unknown as Blob;
