import { fontFamilies } from '@/platform/fonts/families';

// The content security policy of a page. It lets the page load files only from this machine.
const localHosts = 'http://localhost:* http://*.localhost:* http://127.0.0.1:*';
const securityPolicy = `default-src 'self' ${localHosts} data: blob: 'unsafe-inline' 'unsafe-eval'`;

const connectScript = 'frameElement.connect(window)';
/** Allows only `connectScript`, identified by its SHA-256 hash. */
const onlyConnectScriptPolicy = "; script-src 'sha256-AkxeV+cvXPw6Lg9b+pwzp41zjM50AJqeZc1JmH96Va4='";

const escapeAttribute = (text: string) => text.replaceAll('&', '&amp;').replaceAll('"', '&quot;');

/** Removes all scripts, because the browser would log an error for each script that it blocks. */
function removeScripts(html: string): string {
  const page = new DOMParser().parseFromString(html, 'text/html');
  for (const element of page.querySelectorAll('*')) {
    if (element.localName === 'script') element.remove();
    for (const name of element.getAttributeNames()) if (name.startsWith('on')) element.removeAttribute(name);
  }
  return `<!doctype html>${page.documentElement.outerHTML}`;
}

type FramingOptions = {
  url?: string;
  /** False for pages whose scripts must not run. */
  scripts?: boolean;
};

/** Returns the full URL of one of the app's fonts, because a page from another host cannot use a relative one. */
function getFontUrl(name: string): string | undefined {
  const path = fontFamilies[name]?.[0]?.path;
  return path ? new URL(String(path), globalThis.location?.href).href : undefined;
}

/**
 * Returns the page in a form for the `srcdoc` of an iframe. Relative addresses still work, and the page connects to the
 * app before its own scripts run.
 */
export function createFramedPage(html: string, { url, scripts = true }: FramingOptions) {
  const head = [
    `<meta http-equiv="Content-Security-Policy" content="${securityPolicy}${scripts ? '' : onlyConnectScriptPolicy}">`,
    url && `<base href="${escapeAttribute(url)}">`,
    `<script>${connectScript}</script>`,
  ].join('');
  // Pages refer to the app's fonts by their file names, which only phones know. So the names are replaced by the fonts'
  // URLs.
  const page = (scripts ? html : removeScripts(html)).replace(
    /url\((["']?)(?:file:\/\/\/android_asset\/fonts\/)?([\w-]+)\.(?:otf|ttf)\1\)/g,
    (whole, _quote, name: string) => {
      const fontUrl = getFontUrl(name);
      return fontUrl ? `url("${fontUrl}")` : whole;
    },
  );
  const [start = ''] = /^\s*(<!doctype[^>]*>)?\s*(<html[^>]*>)?\s*(<head[^>]*>)?/i.exec(page) ?? [];
  return start + head + page.slice(start.length);
}
