import { render, screen } from '@testing-library/react-native';
import { Text } from '@/platform/ui';
import {
  accentArgs,
  borderWidthArgs,
  dimensionArgTypes,
  fontSizeArgs,
  labelArgs,
  marginArgs,
  paddingArgs,
  spotColorArgs,
  textArgs,
  variantArgs,
} from './args';
import { withPadding } from './withPadding';

test.each([
  [
    'a choice',
    variantArgs(),
    {
      variant: {
        name: 'variant',
        defaultValue: 'default',
        control: { type: 'select' },
        table: {
          type: { summary: 'default|inverted|brand|primary|success|warning|danger' },
          defaultValue: { summary: '"default"' },
        },
      },
    },
  ],
  [
    'a prop with another name',
    spotColorArgs({ defaultValue: 'red' }, 'bg'),
    { bg: { name: 'bg', defaultValue: 'red' } },
  ],
  ['a flag', accentArgs(), { accent: { defaultValue: false, table: { defaultValue: { summary: false } } } }],
  [
    'fewer options and another control',
    fontSizeArgs({ options: ['sm', 'md'], type: 'inline-radio' }),
    { fontSize: { options: ['sm', 'md'], control: { type: 'inline-radio' }, table: { type: { summary: 'sm|md' } } } },
  ],
  [
    'custom texts',
    labelArgs({ description: 'What it says.', table: { type: { summary: 'words' } } }),
    {
      label: {
        description: 'What it says.',
        table: { type: { summary: 'words' }, defaultValue: { summary: '"Press Me!"' } },
      },
    },
  ],
  ['a text', textArgs({}, 'title'), { title: { description: 'Set some display text for the title prop.' } }],
  ['no border', borderWidthArgs(), { borderWidth: { defaultValue: '0', control: { type: 'range', min: 0, max: 10 } } }],
  [
    'a border',
    borderWidthArgs({ defaultValue: '3', control: { max: 4 } }),
    {
      borderWidth: {
        defaultValue: 3,
        control: { type: 'range', min: 0, max: 4 },
        table: { defaultValue: { summary: 'none' } },
      },
    },
  ],
  [
    'a margin',
    marginArgs({ defaultValue: '-md' }, 'mt'),
    { mt: { defaultValue: '-md', description: 'marginTop', table: { defaultValue: '"-md"' } } },
  ],
  ['a size', dimensionArgTypes.maxW({ name: 'widest' }), { maxW: { name: 'widest', description: 'maxWidth' } }],
])('describes %s in the catalogue', (_, described, expected) => {
  expect(described).toMatchObject(expected);
});

test('only margins can be negative', () => {
  expect(marginArgs().m.options).toHaveLength(15);
  expect(paddingArgs().p.options).toEqual(['none', 'xs', 'sm', 'md', 'lg', 'xl', '2xl', '3xl']);
});

test('a page of the catalogue has padding', async () => {
  const Story = withPadding(() => <Text>Story</Text>);
  await render(<Story />);
  expect(screen.getByText('Story').parent).toHaveStyle({ padding: 20 });
});
