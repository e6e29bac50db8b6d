import { loadForge } from './forge';

/** Like `btoa` and `atob`: each character of the plain text stands for one byte. */
export const base64 = {
  encode(bytes: string): string {
    if (/[^\0-\xff]/.test(bytes)) throw new RangeError('Only characters up to 255 can be written in Base64.');
    return loadForge().util.encode64(bytes);
  },
  decode(text: string): string {
    const code = text.replace(/\s/g, '').replace(/={1,2}$/, '');
    if (/[^A-Za-z0-9+/]/.test(code) || code.length % 4 === 1) throw new SyntaxError('This is not Base64.');
    return loadForge().util.decode64(code.padEnd(Math.ceil(code.length / 4) * 4, '='));
  },
};

export const base64url = {
  encode: (bytes: string): string => base64.encode(bytes).replace(/\+/g, '-').replace(/\//g, '_').replace(/=+$/, ''),
  decode: (text: string): string => base64.decode(text.replace(/-/g, '+').replace(/_/g, '/')),
};
