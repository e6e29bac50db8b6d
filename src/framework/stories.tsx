import mapValues from 'lodash/mapValues';
import type { ReactNode } from 'react';
import { ignore } from '@/core/ignore';
import { ScrollView, Text, View } from '@/platform/ui';
import {
  Accordion,
  ActionBar,
  Alert,
  Breadcrumbs,
  Button,
  FilterList,
  FilterListDrilldown,
  Grid,
  ImageWithOverlay,
  Loading,
  SelectableRow,
} from '.';
import { contentStories } from './content/stories';
import { controlStories } from './controls/stories';
import { formStories, stepperStories } from './forms/stories';
import { pictures } from './pictures';
import { shopStories } from './shop/stories';

const sizes = ['Small', 'Medium', 'Large'].map((title) => ({ title, value: title }));
const filters = [
  { id: 'cgid', title: 'Category', values: ['Jeans', 'Jackets', 'Shirts'].map((title) => ({ title, value: title })) },
  { id: 'size', title: 'Size', values: sizes },
  { id: 'fit', title: 'Fit', values: ['Slim', 'Straight', 'Loose'].map((title) => ({ title, value: title })) },
];
const selectedFilters = { size: ['Small', 'Large'] };
const sampleText = <Text style={{ paddingBottom: 16 }}>Sits at the waist. Straight through hip and thigh.</Text>;

/** These components have no dark mode, so they always need a white background. */
const addWhiteBackground = (stories: Record<string, () => ReactNode>) =>
  mapValues(stories, (draw) => () => <View style={{ flex: 1, backgroundColor: '#ffffff' }}>{draw()}</View>);

export const frameworkStories = [
  {
    title: 'Framework',
    stories: addWhiteBackground({
      Accordion: () => (
        <ScrollView>
          <Accordion title="Fit" state="open" content={sampleText} />
          <Accordion title="Care" iconFormat="arrow" content={sampleText} />
          <Accordion title="Origin" content={sampleText} />
        </ScrollView>
      ),
      Buttons: () => (
        <ScrollView contentContainerStyle={{ padding: 16, gap: 8 }}>
          {(['primary', 'secondary', 'accent', 'error'] as const).map((color) => (
            <ActionBar key={color}>
              <Button title={color} color={color} onPress={ignore} />
              <Button title="light" color={color} light onPress={ignore} />
              <Button title="link" color={color} link onPress={ignore} />
            </ActionBar>
          ))}
          <Button title="Large" size="large" full onPress={ignore} />
          <Button title="Loading" loading />
          <Button title="Small" size="small" icon={pictures.clear} iconStyle={{ width: 10, height: 10 }} />
          <Button title="Show a dialog" onPress={() => Alert.alert({ title: 'Sure?', showCancelButton: true })} />
        </ScrollView>
      ),
      'Small parts': () => (
        <View style={{ padding: 16, gap: 16 }}>
          <Breadcrumbs
            items={[{ title: 'Men', onPress: ignore }, { title: 'Jeans', onPress: ignore }, { title: 'Slim' }]}
          />
          <Loading />
          <View>
            <SelectableRow title="Chosen" selected onPress={ignore} />
            <SelectableRow title="Not chosen" onPress={ignore} />
          </View>
        </View>
      ),
      'Filter list': () => (
        <FilterList
          items={filters}
          selectedItems={selectedFilters}
          onApply={ignore}
          onReset={ignore}
          accordionProps={{ state: 'open' }}
        />
      ),
      'Filter list on two levels': () => (
        <FilterListDrilldown
          items={filters}
          selectedItems={selectedFilters}
          onApply={ignore}
          onReset={ignore}
          onClose={ignore}
          floatingReset
        />
      ),
      Grid: () => (
        <Grid
          columns={3}
          data={Array.from({ length: 40 }, (_, at) => ({ id: at }))}
          renderItem={({ item }) => <Text style={{ padding: 24, textAlign: 'center' }}>{item.id}</Text>}
          showRowSeparators
          showColumnSeparators
          showBackToTop
        />
      ),
      'Image with an overlay': () => (
        <ImageWithOverlay
          imageProps={{
            source: require('../../assets/pictures/navFallback2.jpg'),
            resizeMode: 'cover',
            style: { width: '100%', height: 240 },
          }}
          overlay={<Text style={{ padding: 8, backgroundColor: '#ffffff' }}>Over the picture</Text>}
          overlayPosition="bottomRight"
        />
      ),
    }),
  },
  { title: 'Framework: forms', stories: addWhiteBackground(formStories) },
  { title: 'Framework: steppers', stories: addWhiteBackground(stepperStories) },
  { title: 'Framework: shop', stories: addWhiteBackground(shopStories) },
  { title: 'Framework: content', stories: addWhiteBackground(contentStories) },
  { title: 'Framework: controls', stories: addWhiteBackground(controlStories) },
];
