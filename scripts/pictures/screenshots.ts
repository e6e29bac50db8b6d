import { join } from 'node:path';
import { chromium } from '@playwright/test';
import { startBackEnd } from '../../backend/server.ts';
import { prepareMember } from '../../e2e/visitors.ts';
import { ensureChromium, findChromium } from '../chromium.ts';
import { projectFolder } from '../tools.ts';

// Takes the screenshots at the top of the README: npm run build && npx node scripts/pictures/screenshots.ts

const addresses = {
  americas: '?env=vka_local&link=vell://app/shop/products/men_jeans',
  europe: '?env=vke_local&locale=de-DE&link=vell://app/shop/product/100000002',
  india: '?env=merak_local&locale=en-IN&link=vell://app/discover',
};

ensureChromium();
const backEnd = await startBackEnd({ app: process.env.APP_FOLDER ?? join(projectFolder, 'dist') });
const browser = await chromium.launch({ executablePath: findChromium() });
for (const [name, address] of Object.entries(addresses)) {
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  await prepareMember(page, backEnd);
  await page.goto(`${backEnd.origin}/${address}`);
  await page.addStyleTag({ content: '[aria-label="development menu"] { display: none }' });
  await page.waitForLoadState('networkidle');
  await page.waitForFunction('[...document.images].every(({ complete }) => complete)');
  const path = join(projectFolder, 'assets/readme', `${name}.jpg`);
  await page.screenshot({ path, type: 'jpeg', quality: 70 });
}
await browser.close();
await backEnd.close();
