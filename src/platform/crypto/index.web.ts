import { createRandomFunctions } from './core';

export { base64, decryptWithPassphrase, md5, type RsaKey, signJws } from './core';

export const { rsaOaep256, uuid1, uuid4 } = createRandomFunctions((count) =>
  crypto.getRandomValues(new Uint8Array(count)),
);
