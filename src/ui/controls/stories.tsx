import { useState } from 'react';
import { SvgRes } from '@/design/resources';
import { Page, type StoryGroup } from '@/design/stories/page';
import { palette } from '@/design/theme';
import { Text, View } from '@/platform/ui';
import { ApiRequestStatus } from '@/store';
import {
  Checkbox,
  CheckboxPreset,
  CTAButton,
  CTAButtonPreset,
  EmptyNotice,
  ErrorLabel,
  Icon,
  Loadable,
  Ruler,
  RulerPreset,
  SettingsRow,
  TextWithVellsUnderline,
  TextWithVellsUnderlineSize,
} from '.';

const presetsForDarkBackground: CTAButtonPreset[] = [CTAButtonPreset.transparent, CTAButtonPreset.outlineDark];
const connectionError = { uiMessage: 'Please check your Internet connection and try again.' };

function Buttons() {
  const [presses, setPresses] = useState(0);
  return (
    <Page>
      <Text role="status">{`Pressed: ${presses}`}</Text>
      {Object.entries(CTAButtonPreset).map(([name, preset]) => (
        <View key={name} style={presetsForDarkBackground.includes(preset) && { backgroundColor: palette.blue }}>
          <CTAButton
            preset={preset}
            title={name.toUpperCase()}
            // Passes a new function with each render, as real screens do.
            onDebouncedPress={() => setPresses(presses + 1)}
          />
        </View>
      ))}
      <CTAButton preset={CTAButtonPreset.primary} accessibilityLabel="loading" loading />
      <CTAButton preset={CTAButtonPreset.primary} title="NOT YET" disabled />
    </Page>
  );
}

function Checkboxes() {
  const [isOn, setIsOn] = useState(false);
  const turn = () => setIsOn(!isOn);
  return (
    <Page>
      <Checkbox label="Save this card" isSelected={isOn} onDebouncedSelect={turn} />
      <Checkbox preset={CheckboxPreset.circle} label="Pick up in store" isSelected={isOn} onDebouncedSelect={turn} />
      <Checkbox label="Standard" subLabelText="3 to 5 days" isSelected={isOn} onDebouncedSelect={turn} />
      <Checkbox inline label="Inline" isSelected={isOn} onDebouncedSelect={turn} />
      <Checkbox disabled label="Not now" isSelected onDebouncedSelect={turn} />
    </Page>
  );
}

const { Error: failed, Pending, Success } = ApiRequestStatus;

function LoadingContent() {
  const [status, setStatus] = useState<ApiRequestStatus>(Pending);
  return (
    <Page>
      <CTAButton title="FAIL" onDebouncedPress={() => setStatus(failed)} />
      <CTAButton title="ARRIVE" onDebouncedPress={() => setStatus(Success)} />
      <Loadable
        request={{ status, error: connectionError }}
        onRetry={() => setStatus(Pending)}
        empty={<EmptyNotice title="NOTHING HERE YET" text="What you like will be kept here." />}
      >
        <Text>Content</Text>
      </Loadable>
    </Page>
  );
}

const { h1, h2, small } = TextWithVellsUnderlineSize;

export const controlStories: StoryGroup = {
  title: 'Controls',
  stories: {
    'CTA button': () => <Buttons />,
    Checkbox: () => <Checkboxes />,
    'Content on its way': () => <LoadingContent />,
    'Icon, ruler, error': () => (
      <Page>
        <Icon SvgIcon={SvgRes.Close} onDebouncedPress={() => {}} />
        <Icon SvgIcon={SvgRes.Close} inline />
        <Ruler preset={RulerPreset.horizontalMargin24} />
        <ErrorLabel error={connectionError} />
        <ErrorLabel error={{}} />
      </Page>
    ),
    'Settings row': () => (
      <View>
        <SettingsRow label="PERSONAL INFORMATION" onPress={() => {}} />
        <SettingsRow label="COUNTRY & LANGUAGE" optionalElement={<Text>EN</Text>} onPress={() => {}} />
        <SettingsRow label="PASSWORD" disabled onPress={() => {}} />
      </View>
    ),
    'Underlined text': () => (
      <Page>
        {[h1, h2, small].map((size) => (
          <TextWithVellsUnderline key={size} size={size} label="Shop the store" onDebouncedPress={() => {}} />
        ))}
      </Page>
    ),
  },
};
