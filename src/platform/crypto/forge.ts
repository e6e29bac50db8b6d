/** Loaded when first used. */
export function forge(): typeof import('node-forge') {
  // The whole library also speaks TLS and keeps certificates: half of it would be loaded for nothing.
  require('node-forge/lib/aes');
  require('node-forge/lib/hmac');
  require('node-forge/lib/md5');
  require('node-forge/lib/sha256');
  return require('node-forge/lib/forge');
}

/** The same with public keys, which take longest to load, and which only cards need. */
export function forgeWithKeys(): typeof import('node-forge') {
  require('node-forge/lib/rsa');
  return forge();
}
