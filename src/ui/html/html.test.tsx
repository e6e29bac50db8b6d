import { render, screen } from '@testing-library/react-native';
import { cleanHtml } from '@/design/lapis/feed/cleanHtml';
import { getFirstParagraph, VellsHTML } from './VellsHTML';

test.each([
  ['<p>Soft <b>cotton</b> &amp; hemp</p><p>More</p>', 'Soft cotton & hemp'],
  ['Plain text', 'Plain text'],
  ['<pre>Not a paragraph</pre><p class=""a"">First</p>', 'First'],
  ['<p title="">Untitled</p><p title="x">Second</p>', 'Untitled'],
])('the first paragraph of %s is "%s"', (html, expected) => {
  expect(getFirstParagraph(cleanHtml(html))).toBe(expected);
});

test('a list has a line for each item', async () => {
  await render(<VellsHTML rawHtml={'<ul> <li> One</li> <li>Two</li> </ul>'} />);
  expect(screen.getByText('• One')).toBeOnTheScreen();
  expect(screen.getByText('• Two')).toBeOnTheScreen();
});
