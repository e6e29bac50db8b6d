import { Reply } from './http/call.ts';

export const escapeHtml = (text: string): string => text.replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`);

const pageStyles = `
body{font:16px/1.5 Arial,sans-serif;margin:0;color:#000}
header{padding:1em;border-bottom:1px solid #ddd;text-align:center;font-weight:bold;letter-spacing:.15em}
main{max-width:24em;margin:2em auto;padding:0 1.5em}
h1{font-size:1.4em;line-height:1.2;letter-spacing:.05em;text-transform:uppercase}
h2{font-size:1em;margin:1.5em 0 0}
p{margin:.5em 0 1em}
table{width:100%;margin:.5em 0 1em;border-collapse:collapse}
th,td{padding:.4em 0;border-bottom:1px solid #ddd;text-align:left}
label{display:block;margin:1em 0}
input{box-sizing:border-box;display:block;width:100%;padding:.8em;border:1px solid #767676;font:inherit}
a:not(p a),button{box-sizing:border-box;display:block;width:100%;margin:1em 0;padding:.9em;border:1px solid #1b2f5b;background:#fff;color:#1b2f5b;font:bold .85em Arial,sans-serif;letter-spacing:.1em;text-align:center;text-decoration:none;text-transform:uppercase}
a:first-of-type:not(p a),button{background:#1b2f5b;color:#fff}
p a{color:inherit}`;

/** A web page in the shop's design, for links that lead out of the app. */
export const createPage = (title: string, content: string, language = 'en'): Reply =>
  new Reply(
    200,
    `<!doctype html><html lang="${escapeHtml(language)}"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>${escapeHtml(title)}</title><style>${pageStyles}</style>
<header>VELL’S</header><main><h1>${escapeHtml(title)}</h1>${content}</main></html>`,
    { 'content-type': 'text/html; charset=utf-8' },
  );
