/** Loads the library at the first call. */
export function forge(): typeof import('node-forge') {
  // Not the whole library: half of it is for TLS and certificates, which the app does not need.
  require('node-forge/lib/aes');
  require('node-forge/lib/hmac');
  require('node-forge/lib/md5');
  require('node-forge/lib/sha256');
  return require('node-forge/lib/forge');
}

/** The same with RSA keys. They take longest to load, and only card payments need them. */
export function forgeWithKeys(): typeof import('node-forge') {
  require('node-forge/lib/rsa');
  return forge();
}
