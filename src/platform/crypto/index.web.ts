import { withRandom } from './core';

export { aesPassphrase, base64, jws, md5, type RsaKey } from './core';

export const { rsaOaep256, uuid1, uuid4 } = withRandom((count) => crypto.getRandomValues(new Uint8Array(count)));
