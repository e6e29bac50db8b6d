// Nothing that a page asks for may leave this machine.
const hosts = 'http://localhost:* http://*.localhost:* http://127.0.0.1:*';
const ownMachine = `default-src 'self' ${hosts} data: blob: 'unsafe-inline' 'unsafe-eval'`;

const connectScript = 'frameElement.connect(window)';
/** No script but ours, known by its SHA-256. */
const onlyOurs = "; script-src 'sha256-AkxeV+cvXPw6Lg9b+pwzp41zjM50AJqeZc1JmH96Va4='";

const attribute = (text: string) => text.replaceAll('&', '&amp;').replaceAll('"', '&quot;');

/** The browser would log an error for each script that it refuses. */
function withoutScripts(html: string): string {
  const page = new DOMParser().parseFromString(html, 'text/html');
  for (const element of page.querySelectorAll('*')) {
    if (element.localName === 'script') element.remove();
    for (const name of element.getAttributeNames()) if (name.startsWith('on')) element.removeAttribute(name);
  }
  return `<!doctype html>${page.documentElement.outerHTML}`;
}

type Framing = {
  url?: string;
  /** False for pages whose scripts must not run. */
  scripts?: boolean;
  fontAddress: (name: string) => string | undefined;
};

/**
 * The page as a frame can show it without having loaded it itself: it finds its own address, and connects to us before
 * any of its scripts run.
 */
export function framedPage(html: string, { url, scripts = true, fontAddress }: Framing) {
  const head = [
    `<meta http-equiv="Content-Security-Policy" content="${ownMachine}${scripts ? '' : onlyOurs}">`,
    url && `<base href="${attribute(url)}">`,
    `<script>${connectScript}</script>`,
  ].join('');
  // Pages name the app's packaged fonts by their files, which only phones have in one folder.
  const page = (scripts ? html : withoutScripts(html)).replace(
    /url\((["']?)(?:file:\/\/\/android_asset\/fonts\/)?([\w-]+)\.(?:otf|ttf)\1\)/g,
    (whole, _quote, name: string) => {
      const address = fontAddress(name);
      return address ? `url("${address}")` : whole;
    },
  );
  const [start = ''] = /^\s*(<!doctype[^>]*>)?\s*(<html[^>]*>)?\s*(<head[^>]*>)?/i.exec(page) ?? [];
  return start + head + page.slice(start.length);
}
