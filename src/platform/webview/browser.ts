import { isThisMachine } from '@/platform/device';
import { createListeners } from '@/platform/events';
import { stage } from '@/platform/stage';
import { createFramedPage } from './page';
import { isWebAddress, type WebViewHandle, type WebViewProps } from './types';

type PageRequest = { url?: string; html?: string; form?: URLSearchParams };
export type SimulatedWebViewState = {
  /** The number of the load. Each load gets a new iframe, so that it adds nothing to the browser history of the app. */
  visit: number;
  isLoading: boolean;
  url?: string;
  document?: string;
  /** A message that is shown instead of a page. */
  notice?: string;
  /** True if the page could not be loaded, but may load at the next try. */
  hasFailed?: boolean;
};

/**
 * Simulates a phone's web view in an iframe. Loads pages only from this machine, and passes every address that they
 * open to `onNavigation`.
 */
export function createSimulatedWebView() {
  const changes = createListeners<void>();
  let props: Partial<WebViewProps> = {};
  let state: SimulatedWebViewState = { visit: 0, isLoading: true };
  let visited: PageRequest[] = [];
  let frame: HTMLIFrameElement | null = null;
  let lastReportedUrl: string | undefined;
  let latest = 0;

  const framed = (html: string, url?: string) => createFramedPage(html, { url, scripts: props.areScriptsEnabled });

  function show(next: Partial<SimulatedWebViewState>) {
    state = { ...state, ...next };
    changes.send();
  }

  /** Passes the address to `onNavigation`, and returns true if its page may be loaded. */
  function reportAndCheck(url: string): boolean {
    lastReportedUrl = url;
    props.onNavigation?.({ url });
    return isWebAddress(url) && (props.shouldLoad?.(url) ?? true);
  }

  async function loadPage(request: PageRequest) {
    const { url, html, form } = request;
    if (url && !reportAndCheck(url)) return;
    latest += 1;
    const visit = latest;
    visited.push(request);
    // `visit` stays the same until the new page is loaded, so the old page stays in its iframe. In a new iframe, the
    // old page's scripts would run again and might open the next page again.
    show({ isLoading: true });
    if (!globalThis.document) {
      // Unit tests run in Node and have no iframe, so the page counts as loaded at once.
      show({ url, isLoading: false });
      props.onLoadEnd?.({ url: url ?? 'about:blank' });
      return;
    }
    if (html !== undefined || !url) {
      show({ visit, url, document: framed(html ?? '', url), notice: undefined });
      return;
    }
    if (!isThisMachine(new URL(url).host)) {
      show({
        url,
        document: undefined,
        notice: 'This page lies outside this machine and is not loaded.',
        hasFailed: false,
        isLoading: false,
      });
      props.onLoadEnd?.({ url });
      return;
    }
    try {
      const reply = await fetch(url, form && { method: 'POST', body: form });
      const text = await reply.text();
      if (visit !== latest) return;
      if (reply.redirected && !reportAndCheck(reply.url)) {
        show({ isLoading: false });
        return;
      }
      show({ visit, url: reply.url, document: framed(text, reply.url), notice: undefined });
    } catch (error) {
      if (visit !== latest) return;
      const title = (error as Error).message;
      const notice = `This page cannot be loaded. ${title}`;
      show({ url, document: undefined, notice, hasFailed: true, isLoading: false });
      props.onError?.({ title });
    }
  }

  /** Connects the page in the iframe to the app. The page calls this before its own scripts run. */
  function connect(page: Window) {
    const sendToApp = (data: unknown) => props.onMessage?.({ data: String(data), url: state.url ?? 'about:blank' });
    Object.assign(page, {
      ReactNativeWebView: { postMessage: sendToApp },
      open(url: string) {
        if (props.onWindow) props.onWindow({ url: new URL(url, page.document.baseURI).href });
        else page.location.assign(url);
      },
    });
    page.document.addEventListener(
      'click',
      (event) => {
        const link = (event.target as Element).closest?.<HTMLAnchorElement>('a[target]');
        if (props.onWindow && link?.target === '_blank') {
          event.preventDefault();
          props.onWindow({ url: link.href });
        } else link?.removeAttribute('target');
      },
      true,
    );
    page.navigation.addEventListener('navigate', (event) => {
      if (!event.cancelable || event.downloadRequest !== null) return;
      event.preventDefault();
      // The browser sends a form without an address to "about:srcdoc", the address of the iframe. It must go to the
      // address of the page instead.
      const url = event.destination.url.replace('about:srcdoc', () => state.url?.split(/[?#]/)[0] ?? 'about:blank');
      const [address, mark] = url.split('#');
      if (mark !== undefined && address === state.url?.split('#')[0])
        page.document.getElementById(decodeURIComponent(mark))?.scrollIntoView();
      else
        loadPage({
          url,
          form: event.formData ? new URLSearchParams([...event.formData] as [string, string][]) : undefined,
        });
    });
  }

  const handle: WebViewHandle = {
    inject(script) {
      if (props.areScriptsEnabled === false || !frame?.contentWindow) return;
      try {
        (frame.contentWindow as Window & typeof globalThis).eval(script);
      } catch (error) {
        // The error comes from the injected script. It is only logged, because phones do not report it to the app
        // either.
        console.warn('Script in web page', error);
      }
    },
    post(data, site) {
      if (state.url && new URL(state.url).origin === site)
        frame?.contentWindow?.dispatchEvent(new MessageEvent('message', { data }));
    },
    back() {
      if (visited.length < 2) return;
      const previous = visited.at(-2) as PageRequest;
      visited = visited.slice(0, -2);
      loadPage(previous);
    },
    reload() {
      const current = visited.pop();
      if (current) loadPage(current);
    },
  };

  return {
    handle,
    get: () => state,
    subscribe(changed: () => void) {
      const subs = [
        changes.add(changed),
        stage.listen<string>('webview', 'navigate', (url) => loadPage({ url })),
        stage.listen<string>('webview', 'message', (data) =>
          props.onMessage?.({ data, url: state.url ?? 'about:blank' }),
        ),
      ];
      return () => {
        for (const sub of subs) sub.remove();
      };
    },
    set(next: WebViewProps) {
      props = next;
    },
    /**
     * Does nothing if the address is the one that was reported last, because some screens pass it back as the source.
     */
    open(request: PageRequest) {
      if (request.html !== undefined || request.url !== lastReportedUrl) loadPage(request);
    },
    attach(element: HTMLIFrameElement | null) {
      frame = element;
      if (element) Object.assign(element, { connect });
    },
    loaded() {
      if (!frame?.contentWindow || state.document === undefined) return;
      show({ isLoading: false });
      if (props.injectedScript) handle.inject(props.injectedScript);
      props.onLoadEnd?.({ url: state.url ?? 'about:blank' });
    },
  };
}

for (const [label, event] of [
  ['The page goes to …', 'navigate'],
  ['The page sends the message …', 'message'],
] as const)
  stage.addButton('webview', label, () => {
    const text = globalThis.prompt(label);
    if (text) stage.emit('webview', event, text);
  });
