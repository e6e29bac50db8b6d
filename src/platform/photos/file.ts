/** On phones, a form needs only the address of the file. React Native reads the file when the form is sent. */
export const fileOf = async (uri: string): Promise<Blob> =>
  ({ uri, name: 'photo.jpg', type: 'image/jpeg' }) as unknown as Blob;
