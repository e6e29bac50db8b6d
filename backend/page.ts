import { Reply } from './http/call.ts';

export const escapeHtml = (text: string): string => text.replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`);

/** A plain page for whoever follows a link out of the app. */
export const page = (title: string, content: string): Reply =>
  new Reply(
    200,
    `<!doctype html><html lang="en"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>${escapeHtml(title)}</title>
<style>body{font:18px sans-serif;margin:15vh auto;max-width:20em;padding:0 1em;text-align:center}
a{display:block;margin:1em 0;padding:.8em;border:1px solid;border-radius:2em;color:#0b3d91;text-decoration:none}
a:first-of-type{background:#0b3d91;color:#fff}</style>
<h1>${escapeHtml(title)}</h1>${content}</html>`,
    { 'content-type': 'text/html; charset=utf-8' },
  );
