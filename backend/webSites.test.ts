import { createHmac } from 'node:crypto';
import type { OrderList } from '../src/records/order.ts';
import { styles } from './catalogue/styles.ts';
import { signIns } from './members/seeds.ts';
import { type BackEnd, startBackEnd } from './server.ts';
import { Phone } from './testing.ts';

let backEnd: BackEnd;
let phone: Phone;
beforeAll(async () => {
  backEnd = await startBackEnd();
  phone = new Phone(backEnd);
});
afterAll(() => backEnd.close());

test('a page shows the subject from its address as text, never as HTML', async () => {
  const ask = async (path: string) => (await phone.sendRequest<string>('GET', path, { site: 'help' })).body;
  expect(await ask('/hc/en-us/gift-cards')).toMatch(/Help.*<p>Gift cards<\/p>/s);
  const body = await ask('/hc/en-us/<script>');
  expect(body).not.toContain('<script>');
});

test.each([
  ['/US/en_US/cms/privacy_policy', 'What we store'],
  ['/US/en_US/cms/termsofuse', 'Terms of use.*Your order'],
  ['/DE/de_DE/legal/privacy-policy', 'Was wir speichern'],
])('the legal page %s has a text of its own', async (path, text) => {
  const { body } = await phone.sendRequest<string>('GET', path, { site: 'shop' });
  expect(body).toMatch(new RegExp(text, 's'));
});

test('India’s web shop has a page for the size guide of each product', async () => {
  for (const guide of new Set(styles.flatMap(({ line }) => line.sizeGuide ?? []))) {
    const { body } = await phone.sendRequest<string>('GET', `/${guide}.html`, { site: 'india' });
    expect([guide, body]).toEqual([guide, expect.stringContaining('<table>')]);
  }
});

test('an order’s page needs the order number and the e-mail address, and offers the return only once', async () => {
  const member = new Phone(backEnd);
  await member.signIn(signIns.european);
  const site = '/vma/commerce/v1/vellGBSite/users/current';
  const [order] = (await member.sendRequest<OrderList>('GET', `${site}/omniOrderList`)).body.orders;
  const ask = async (email: string, method = 'GET') => {
    const query = { orderID: order?.orderId ?? '', email };
    return (await phone.sendRequest<string>(method, '/DE/de_DE/track-order', { site: 'shop', query })).body;
  };
  expect(await ask('somebody@example.com')).toMatch(/Diese Bestellung kennen wir nicht/);
  expect(await ask(signIns.european.uid)).toMatch(/139\.00.*Zurücksenden/s);
  expect(await ask(signIns.european.uid, 'POST')).not.toMatch(/Zurücksenden/);
});

test('the page of a refunded order does not promise another refund', async () => {
  const member = new Phone(backEnd);
  await member.signIn(signIns.regular);
  const { orders } = (await member.sendToShop<OrderList>('GET', '/omniOrderList')).body;
  const oldest = orders.findLast(({ channel }) => channel === 'Online');
  const query = { orderID: oldest?.orderId ?? '', email: signIns.regular.uid };
  const { body } = await phone.sendRequest<string>('GET', '/US/en_US/track-order', { site: 'shop', query });
  expect(body).toContain('we have sent the money back');
});

test('a free music subscription needs a valid token that the shop has signed', async () => {
  const redeem = async (key: string, exp: number) => {
    const text = (part: object) => Buffer.from(JSON.stringify(part)).toString('base64url');
    const signed = `${text({ alg: 'HS256' })}.${text({ sub: 'local-campaign', exp })}`;
    const token = `${signed}.${createHmac('sha256', key).update(signed).digest('base64url')}`;
    return (await phone.sendRequest('GET', '/redeem', { site: 'music', headers: { authorization: `Bearer ${token}` } }))
      .status;
  };
  const now = Date.now() / 1000;
  expect(await redeem('local-music-key', now + 900)).toBe(200);
  expect(await redeem('local-music-key', now - 1)).toBe(401);
  expect(await redeem('guessed', now + 900)).toBe(401);
});
