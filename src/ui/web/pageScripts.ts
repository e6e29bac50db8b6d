import { webviewStoryboardScript } from '@/core/analytics/replay';
import { env } from '@/env';

const siteHeaderSelectors = ['header', 'div.modal', 'div.header > div.header-row > div.navbar'];

const getHost = (address: string) => address.replace(/^https?:\/\//, '').replace(/\/.*/, '');

/** Returns the selectors of the site's elements that are useless inside the app. */
function getHiddenSelectors(url: string): string[] {
  const { narVarReturnDomain, webPages } = env.app;
  if (url.includes(`${getHost(narVarReturnDomain)}/vell`)) return ['hamburger-menu > .hamburger-menu'];
  if (url.includes(getHost(webPages.mainSite))) return siteHeaderSelectors;
  if (url.includes(getHost(webPages.knowledgeBase)))
    return [
      'body > header.header',
      "a[href='/hc/en-us/articles/100000000001-Find-a-Vell-s-store']",
      'section.recent-activity-block',
      ...siteHeaderSelectors,
    ];
  if (url.toLowerCase().includes(getHost(webPages.indiaSite).toLowerCase()))
    return ['div.top-banner', 'div.header-offers > div.html-slot-container'];
  return [];
}

/** Scripts of the page add these elements late, so the app looks for them several times. */
const lateElements = [
  { selector: 'iframe#launcher' },
  {
    selector: "a[href='/hc/en-us/articles/100000000002-Where-are-your-stores-located-']",
    hidesParent: true,
  },
  { selector: 'div.linc-web-chat' },
  { selector: 'header' },
  { selector: '.modal-backdrop' },
  { selector: 'div.smartbanner.smartbanner-android', lookups: 20, wait: 500 },
].map((part) => ({ hidesParent: false, lookups: 5, wait: 2000, ...part }));

const createHideElementsScript = (selectors: string[]) => `
${JSON.stringify(selectors)}.forEach(function (selector) {
  var part = document.querySelector(selector);
  if (part) part.style.display = 'none';
});
${JSON.stringify(lateElements)}.forEach(function (late) {
  (function look(left) {
    var part = document.querySelector(late.selector);
    if (part) (late.hidesParent ? part.parentElement : part).style.display = 'none';
    else if (left > 1) setTimeout(function () { look(left - 1); }, late.wait);
  })(late.lookups);
});`;

const clickMoreButtonScript = `
var more = document.querySelector('.zf-mtb-xs-25 > .zf-mlr-sm-30');
if (more) more.click();`;

/**
 * Returns the script that records the page for the session replay, or an empty text if the replay has not started. The
 * page script runs repeatedly, but this recorder must load only once.
 */
const createSessionRecorderScript = () => {
  const script = webviewStoryboardScript();
  return script && `if (!document.getElementById('_cls_detector')) { ${script} }`;
};

/**
 * Returns an empty page of the same site, which runs `js` and then opens `url`. So `js` has finished before the real
 * page reads the site's storage.
 */
export const createEntryPage = (url: string, js: string) =>
  `<script>try {${js}} finally { location.replace(${JSON.stringify(new URL(url).href)}); }</script>`;

/**
 * Returns the script that runs in every page of a web view. `url` is the address with which the view was opened. Only
 * trusted pages are recorded.
 */
export function createPageScript(url = '', isRecorded = false): string {
  const parts = getHiddenSelectors(url);
  const isMemberPage = url.startsWith(env.app.webPages.mainSite) && url.includes('/features/vellsallday');
  return `(function () {
${[isRecorded && createSessionRecorderScript(), parts.length > 0 && createHideElementsScript(parts), isMemberPage && clickMoreButtonScript].filter(Boolean).join('\n')}
})();`;
}
