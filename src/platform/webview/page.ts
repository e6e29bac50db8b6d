// Nothing that a page asks for may leave this machine.
const ownMachine = "default-src 'self' http://localhost:* http://127.0.0.1:* data: blob: 'unsafe-inline' 'unsafe-eval'";

const attribute = (text: string) => text.replaceAll('&', '&amp;').replaceAll('"', '&quot;');

/**
 * The page as a frame can show it without having loaded it itself: it finds its own address, and connects to us before
 * any of its scripts run.
 */
export function framedPage(html: string, url: string | undefined, fontAddress: (name: string) => string | undefined) {
  const head = [
    `<meta http-equiv="Content-Security-Policy" content="${ownMachine}">`,
    url && `<base href="${attribute(url)}">`,
    '<script>frameElement.connect(window)</script>',
  ].join('');
  // Pages name the app's packaged fonts by their files, which only phones have in one folder.
  const page = html.replace(
    /url\((["']?)(?:file:\/\/\/android_asset\/fonts\/)?([\w-]+)\.(?:otf|ttf)\1\)/g,
    (whole, _quote, name: string) => {
      const address = fontAddress(name);
      return address ? `url("${address}")` : whole;
    },
  );
  const [start = ''] = /^\s*(<!doctype[^>]*>)?\s*(<html[^>]*>)?\s*(<head[^>]*>)?/i.exec(page) ?? [];
  return start + head + page.slice(start.length);
}
