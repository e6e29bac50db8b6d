import { fireEvent, render, screen } from '@testing-library/react-native';
import { links } from '@/platform/links';
import { Text } from '@/platform/ui';
import { decodeHtml, HtmlView } from '.';

type RenderedNode = { children?: RenderedNode[] | null } | string | null;

/** Returns all visible text. */
const textOf = (drawn: RenderedNode): string =>
  typeof drawn === 'string' ? drawn : (drawn?.children ?? []).map(textOf).join('');

test('lists, line breaks and white space look as in a browser, and scripts and comments are left out', async () => {
  const html = `
    <p>One
      <b>bold</b> word<br>below</p>
    <ul>
      <li>first</li> <li>second</li>
    </ul>
    <ol><li>third</li></ol><script>x()</script><!-- no -->
    <div>loose <i>text</i></div>`;
  await render(<HtmlView value={html} paragraphBreak="" />);
  expect(textOf(screen.toJSON() as RenderedNode)).toBe('One bold word\nbelow• first\n• second1. thirdloose text');
});

test('renderNode can replace a node, and null hides it', async () => {
  await render(
    <HtmlView
      value="<p>kept</p><h1>mine</h1><p>gone</p>"
      renderNode={(node, index) => {
        if (node.name === 'h1') return <Text>own title</Text>;
        return index === 2 ? null : undefined;
      }}
    />,
  );
  expect(screen.getByText(/kept/)).toBeTruthy();
  expect(screen.getByText('own title')).toBeTruthy();
  expect(screen.queryByText(/mine|gone/)).toBeNull();
});

test('a link opens outside the app by default', async () => {
  const open = jest.spyOn(links, 'open').mockResolvedValue();
  await render(<HtmlView value='<a href="https://example.com/?a=1&amp;b=2">guide</a>' />);
  await fireEvent.press(screen.getByText('guide'));
  expect(open).toHaveBeenCalledWith('https://example.com/?a=1&b=2');
});

test('HTML entities are decoded, and text that looks like a tag stays', () => {
  expect(decodeHtml('5 &lt; 6 &amp; <b>caf&eacute;</b> &#8364;')).toBe('5 < 6 & <b>café</b> €');
});
