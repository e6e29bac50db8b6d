import { StyleSheet, View } from '@/platform/ui';
import {
  Card,
  Heading,
  Label,
  MediaCard,
  mediaUrlArgs,
  Skein,
  selectedArgs,
  Text,
  textArgs,
  themeModeArgs,
  Video,
  VideoBackground,
  videoResizeModeArgs,
} from '../lapis';
import { imgRes } from '../resources';
import { Playground } from './Playground';
import { Page } from './page';

const sampleVideo: number = require('../../../assets/films/Intro_1_low.mp4');

/** Describes a boolean prop. */
const createBooleanArgs = <Name extends string>(name: Name, description: string, defaultValue = true) =>
  selectedArgs({ description, defaultValue }, name);

export const mediaStories = {
  'Media card': () => (
    <Page>
      <Playground
        args={{
          ...textArgs({ defaultValue: 'New season' }, 'eyebrowText'),
          ...textArgs({ defaultValue: 'Denim for all days' }, 'headlineText'),
          ...themeModeArgs({ defaultValue: 'dark' }),
          ...createBooleanArgs('showSkein', 'Darkens the picture under the texts.'),
          ...mediaUrlArgs({}, 'videoUrl'),
        }}
      >
        {({ videoUrl, ...values }) => (
          <MediaCard
            {...values}
            bgImg={imgRes.navFallback2}
            videoUrl={videoUrl?.startsWith('http') ? videoUrl : undefined}
            h={320}
            justify="flex-end"
            link={{ text: 'Shop now', deepLink: 'vell://app/shop' }}
          />
        )}
      </Playground>
      <MediaCard bgImg={imgRes.intro_3} h={220} />
      <MediaCard bgImg={imgRes.intro_4} h={320} eyebrowText="Loose fits" headlineText="Made to move" justify="center">
        <Text>And whatever else there is to say.</Text>
      </MediaCard>
    </Page>
  ),
  Video: () => (
    <Page>
      <Playground
        args={{
          ...videoResizeModeArgs(),
          ...createBooleanArgs('enableFullscreen', 'Shows the button for the full screen.'),
          ...createBooleanArgs('enableAudioControls', 'Shows the button for the sound.'),
          ...createBooleanArgs('enableProgressBar', 'Shows how far the film has come, and leads through it.'),
        }}
      >
        {(values) => (
          <View style={styles.film}>
            {/* The controls stay for a minute, so that they can be looked at. */}
            <Video
              {...values}
              source={sampleVideo}
              controls
              repeat
              progressBarMinDuration={1}
              fadeOutControlsDelay={60_000}
            />
          </View>
        )}
      </Playground>
      <Label muted fontSize="sm">
        Behind the contents of a card
      </Label>
      <VideoBackground source={sampleVideo} h={240}>
        <Skein overlayOpacity={0.6} />
        <Heading color="white" p="md" fontSize="h2">
          Over the film
        </Heading>
      </VideoBackground>
      <Card videoSource={sampleVideo} h={200} />
    </Page>
  ),
};

const styles = StyleSheet.create({ film: { height: 240, overflow: 'hidden' } });
