import { useRef, useState } from 'react';
import { SvgRes } from '@/design/resources';
import { palette, typography } from '@/design/theme';
import { trKeys, useTr } from '@/i18n';
import { device } from '@/platform/device';
import { Defs, LinearGradient, Rect, Stop, Svg } from '@/platform/drawing';
import { Image, Pressable, ScrollView, StyleSheet, Text, useWindowDimensions, View } from '@/platform/ui';
import { Video } from '@/platform/video';
import { useIsScreenReaderOn } from '@/ui/controls';
import type { IntroPage } from './pages';

const { PreLogin } = trKeys;

/** Limits the phone's text size setting. The intro does not scroll, so larger text would not fit on the screen. */
export const maxTextScale = 1.4;

type Props = {
  pages: IntroPage[];
  hasGlobalProgramme: boolean;
  /** Height of the buttons that cover the lower end of the carousel. */
  coveredHeight: number;
  onLinkPress?: () => void;
};

/** Full-screen pages to swipe through. On iOS, the last page is followed by the first one again. */
export function IntroCarousel({ pages, hasGlobalProgramme, coveredHeight, onLinkPress }: Props) {
  const tr = useTr();
  const { width } = useWindowDimensions();
  const [currentPage, setCurrentPage] = useState(0);
  const hasButtons = useIsScreenReaderOn();
  const scroller = useRef<React.ComponentRef<typeof ScrollView>>(null);
  const turnsRound = device.os === 'ios';
  const sheets = turnsRound ? [...pages, ...pages.slice(0, 1)] : pages;

  const goTo = (page: number, animated = true) => scroller.current?.scrollTo({ x: page * width, animated });

  function handleScrollEnd(offset: number) {
    const page = Math.round(offset / width);
    // Behind the last page, there is a copy of the first page. From the copy, this jumps to the real first page.
    if (page === pages.length) goTo(0, false);
    setCurrentPage(page % pages.length);
  }

  return (
    <View style={styles.carousel}>
      <ScrollView
        ref={scroller}
        horizontal
        pagingEnabled
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={styles.pages}
        onMomentumScrollEnd={({ nativeEvent }) => handleScrollEnd(nativeEvent.contentOffset.x)}
      >
        {sheets.map((page, at) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: pages never change their order
          <View key={at} style={[styles.page, { width }]} aria-hidden={at !== currentPage}>
            <Background {...page} />
            <View style={[styles.message, { paddingBottom: coveredHeight + 64 }]}>
              <Shade />
              {hasGlobalProgramme && (
                // Without this view, browsers would draw the logo below `Shade`, which darkens the picture.
                <View aria-hidden>
                  <SvgRes.GoldLoopHorizontal color={palette.white} />
                </View>
              )}
              <Text maxFontSizeMultiplier={maxTextScale} style={styles.text}>
                {tr.string(page.text)}
              </Text>
              {onLinkPress && (
                <Text role="link" style={styles.link} onPress={onLinkPress}>
                  {tr.string(trKeys.Intro.SEE_THE_LATEST)}
                </Text>
              )}
            </View>
          </View>
        ))}
      </ScrollView>
      <View style={[styles.bars, { bottom: coveredHeight + 24 }]}>
        {pages.map((page, at) => (
          <View key={page.text} style={[styles.bar, at === currentPage && styles.shownBar]} />
        ))}
      </View>
      {hasButtons && (
        <View style={[styles.buttons, { bottom: coveredHeight }]}>
          <PageButton
            label={tr.string(PreLogin.PREVIOUS)}
            disabled={currentPage === 0}
            onPress={() => goTo(currentPage - 1)}
          />
          <PageButton
            label={tr.string(PreLogin.NEXT)}
            disabled={currentPage === sheets.length - 1}
            onPress={() => goTo(currentPage + 1)}
          />
        </View>
      )}
    </View>
  );
}

/** The film or picture behind the text. Screen readers skip it, because the text says what the page is about. */
const Background = ({ film, picture }: IntroPage) => (
  <View aria-hidden style={StyleSheet.absoluteFill}>
    {film !== undefined && <Video source={film} style={styles.background} resizeMode="cover" repeat muted />}
    {picture !== undefined && <Image source={picture} style={styles.background} resizeMode="cover" />}
  </View>
);

/** Darkens the picture behind the text, because some pictures are bright there. */
const Shade = () => (
  <Svg aria-hidden width="100%" height="100%" style={[StyleSheet.absoluteFill]}>
    <Defs>
      <LinearGradient id="intro-shade" x1="0" y1="0" x2="0" y2="1">
        <Stop offset="0" stopColor={black} stopOpacity={0} />
        <Stop offset="0.15" stopColor={black} stopOpacity={0.65} />
      </LinearGradient>
    </Defs>
    <Rect width="100%" height="100%" fill="url(#intro-shade)" />
  </Svg>
);

const PageButton = ({ label, ...press }: { label: string; disabled: boolean; onPress: () => void }) => (
  <Pressable role="button" style={styles.button} {...press}>
    <Text style={styles.buttonText}>{label}</Text>
  </Pressable>
);

const { black, lightGrey, white } = palette;

const text = { ...typography.paragraph, color: white, textAlign: 'center' } as const;

const styles = StyleSheet.create({
  // The white text needs a dark background until the pictures are loaded.
  carousel: { ...StyleSheet.absoluteFill, backgroundColor: black },
  pages: { height: '100%' },
  page: { height: '100%' },
  background: { width: '100%', height: '100%' },
  message: {
    position: 'absolute',
    bottom: 0,
    width: '100%',
    alignItems: 'center',
    gap: 12,
    paddingTop: 80,
    paddingHorizontal: 32,
  },
  text: { ...text, minHeight: 72, maxWidth: 300 },
  link: { ...text, textDecorationLine: 'underline' },
  bars: { position: 'absolute', alignSelf: 'center', flexDirection: 'row', gap: 8 },
  bar: { width: 58, height: 2, backgroundColor: lightGrey, opacity: 0.4 },
  shownBar: { backgroundColor: white, opacity: 1 },
  buttons: {
    position: 'absolute',
    left: 0,
    right: 0,
    flexDirection: 'row',
    justifyContent: 'space-between',
    pointerEvents: 'box-none',
  },
  button: { minHeight: 44, justifyContent: 'center', paddingHorizontal: 16 },
  buttonText: { ...typography.metaBold, color: white },
});
