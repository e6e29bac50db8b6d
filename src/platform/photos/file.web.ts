export const fileOf = async (uri: string): Promise<Blob> => (await fetch(uri)).blob();
