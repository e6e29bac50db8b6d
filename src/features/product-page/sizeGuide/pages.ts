const viewport = '<meta name="viewport" content="initial-scale=1, user-scalable=yes, width=device-width">';

const fontStyles = 'font-family: Helvetica, Arial, sans-serif; font-style: normal;';

const tableStyles = `
  body { display: flow-root; margin: 0; overflow-x: auto; }
  table { width: 100%; border-collapse: collapse; }
  th, td { ${fontStyles} height: 24px; min-width: 25vw; color: #6e6e6e; font-size: 12px; line-height: 12px;
    text-align: center; text-transform: capitalize; }
  tr:first-child > * { font-weight: bold; }
  thead + tbody tr:first-child > * { font-weight: normal; }
  tr:nth-child(even), tr:nth-child(even) > :first-child { background: #fff; }
  tr:nth-child(odd), tr:nth-child(odd) > :first-child { background: #f3f3f3; }
  tr > :first-child { position: sticky; left: 0; }
  tr > :first-child::after { content: ''; position: absolute; inset: 0 -2px 0 auto; width: 7px; opacity: 0.75;
    background: linear-gradient(to right, #c9c9c999, transparent); }`;

const textStyles = `
  body { display: flow-root; margin: 0; }
  p { ${fontStyles} font-weight: normal; font-size: 16px; line-height: 24px; letter-spacing: 1px; }
  h6 { ${fontStyles} font-weight: bold; font-size: 16px; line-height: 20px; letter-spacing: 1.5px;
    text-transform: uppercase; }`;

const styles = { table: tableStyles, text: textStyles };
export type PageType = keyof typeof styles;

/** Adds the app's styles to the HTML of a size guide. */
export const buildGuidePage = (type: PageType, body: string) => `${viewport}<style>${styles[type]}</style>${body}`;

/** A script for the web view that sends the height of its content to the app. */
export const pageHeightScript = 'window.ReactNativeWebView.postMessage(String(document.body.scrollHeight));';
