import { render, screen } from '@testing-library/react-native';
import { cleanHtml, firstParagraph, VellsHTML } from './VellsHTML';

const links = 'See <a href="https://a.example/1">one</a> and <A class="b" href="https://B.example/2">two</a>.';

test.each([
  [['b.example'], 'See <a href="https://a.example/1">one</a> and two.'],
  [['a.example', 'B.EXAMPLE'], 'See one and two.'],
  [['c.example'], links],
])('without links to %s', (suppressed, expected) => {
  expect(cleanHtml(links, suppressed)).toBe(expected);
});

test.each([
  ['<p>Soft <b>cotton</b> &amp; hemp</p><p>More</p>', 'Soft cotton & hemp'],
  ['Plain text', 'Plain text'],
  ['<pre>Not a paragraph</pre><p class=""a"">First</p>', 'First'],
  ['<p title="">Untitled</p><p title="x">Second</p>', 'Untitled'],
])('%s begins with "%s"', (html, expected) => {
  expect(firstParagraph(cleanHtml(html))).toBe(expected);
});

test('a list has a line for each item', async () => {
  await render(<VellsHTML rawHtml={'<ul> <li> One</li> <li>Two</li> </ul>'} />);
  expect(screen.getByText('• One')).toBeOnTheScreen();
  expect(screen.getByText('• Two')).toBeOnTheScreen();
});
