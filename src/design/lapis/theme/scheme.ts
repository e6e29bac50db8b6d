import { multiply, screen } from './colorMath';
import {
  type ButtonMode,
  type ColorMode,
  type ColorVariant,
  type FormMode,
  type ThemeState,
  themeButtonModes,
  themeColorModes,
  themeColorVariants,
  themeStateProps,
} from './lists';
import { BLACK, type ColorScale, palette, type Tint, themeColorSpots, variants, WHITE } from './palette';

export type ColorTriple = { fg: string; bg: string; border: string };
export type FormColors = ColorTriple & { placeholder: string };
type TextColor = { fg: string };
export type CardColors = ColorTriple & { muted: TextColor; accent: TextColor; link: TextColor };

type States<Colors = ColorTriple> = Record<ThemeState, Colors>;
type Variants<Colors> = Record<ColorVariant, Colors>;

/** The colours of one mode and one variant. */
export type ColorScheme = {
  solid: Variants<States>;
  muted: Variants<States>;
  button: Record<ButtonMode, Variants<States>>;
  form: States<FormColors> & Record<FormMode, States<FormColors>>;
  card: States<CardColors>;
  spot: Record<keyof typeof palette, string>;
};
export type ThemeColors = Record<ColorMode, Variants<ColorScheme>>;

/**
 * Returns the function that blends a colour with its background. In light schemes the result is darker than the
 * background, in dark schemes it is lighter.
 */
const getBlendFunction = (dark: boolean) => (dark ? screen : multiply);
const getColorScale = (variant: string): ColorScale => variants[variant as ColorVariant] ?? variants.default;
const isNeutralVariant = (variant: string) => variant === 'default' || variant === 'inverted';

type Defaults = { name: string; dark: boolean; state: ThemeState };

/** Returns black and white, or similar greys for disabled components. */
export function resolveDefaults({ name, dark, state }: Defaults): ColorTriple {
  const { gray } = palette;
  const [light, deep] = state === 'disabled' ? [gray[100].hex, gray[900].hex] : [WHITE, BLACK];
  const [front, back] = dark ? [light, deep] : [deep, light];
  return name === 'inverted' ? { bg: front, fg: back, border: front } : { bg: back, fg: front, border: front };
}

export function base({ dark, name }: { dark: boolean; name: string }): ColorTriple {
  if (isNeutralVariant(name)) return resolveDefaults({ name, dark, state: 'active' });
  const scale = getColorScale(name);
  return dark
    ? { fg: scale[100].hex, bg: scale[950].hex, border: scale[800].hex }
    : { fg: scale[900].hex, bg: scale[50].hex, border: scale[200].hex };
}

type Surface = { base: ColorTriple; dark: boolean };
type Component = Surface & { state: ThemeState; variant: string };
/** A tint for the light mode and one for the dark mode. */
type TintPair = [light: Tint, dark: Tint];

const solidTints: Partial<Record<ThemeState, TintPair>> = {
  focused: [600, 300],
  pressed: [800, 200],
  selected: [800, 200],
};

export function solid({ base, dark, state, variant }: Component): ColorTriple {
  if (isNeutralVariant(variant)) return resolveDefaults({ name: variant, dark, state });
  const over = (color: string) => getBlendFunction(dark)(base.bg, color);
  const [light, deep] = state === 'disabled' ? ([200, 800] as const) : (solidTints[state] ?? ([500, 400] as const));
  const scale = state === 'disabled' ? palette.gray : getColorScale(variant);
  const bg = over(scale[dark ? deep : light].hex);
  return { bg, fg: over(dark ? BLACK : WHITE), border: bg };
}

const mutedTints: Record<ThemeState, { bg: TintPair; fg: TintPair }> = {
  active: { bg: [100, 900], fg: [700, 300] },
  focused: { bg: [50, 950], fg: [900, 100] },
  pressed: { bg: [100, 900], fg: [900, 100] },
  selected: { bg: [100, 900], fg: [900, 100] },
  disabled: { bg: [50, 950], fg: [200, 800] },
};

export function muted({ base, dark, state, variant }: Component): ColorTriple {
  const scale = state === 'disabled' ? palette.gray : getColorScale(variant);
  const over = (tints: TintPair) => getBlendFunction(dark)(base.bg, scale[tints[dark ? 1 : 0]].hex);
  const { bg, fg } = mutedTints[state] ?? mutedTints.active;
  return { bg: over(bg), fg: over(fg), border: over(bg) };
}

type Spot = Surface & { key: keyof typeof palette; variant?: Tint };

export const spot = ({ base, dark, key, variant = dark ? 400 : 500 }: Spot) =>
  getBlendFunction(dark)(base.bg, palette[key][variant].hex);

type Button = { base: ColorTriple; mode: ButtonMode; muted: States; solid: States; variant: string };

export function button({ base, mode, muted, solid, variant }: Button): States {
  if (mode !== 'outline') return solid;
  const line = isNeutralVariant(variant) ? solid.active.fg : solid.active.bg;
  return {
    ...solid,
    active: { bg: base.bg, fg: line, border: line },
    disabled: { ...muted.disabled, bg: base.bg },
  };
}

type Form = Surface & { mode?: FormMode; state: ThemeState };

export function form({ base, dark, mode, state }: Form): FormColors {
  const over = (scale: ColorScale, light: Tint, deep: Tint) =>
    getBlendFunction(dark)(base.bg, scale[dark ? deep : light].hex);
  const { gray, red } = palette;
  if (mode === 'invalid') {
    const fg = over(red, 700, 300);
    return { bg: over(red, 50, 950), fg, border: over(red, 200, 800), placeholder: fg };
  }
  const border = state === 'disabled' ? over(gray, 300, 700) : base.border;
  return { bg: base.bg, fg: base.fg, border, placeholder: over(gray, 700, 300) };
}

type Card = Surface & { muted: States; name: string; state: ThemeState };

export function card({ base, dark, muted, name, state }: Card): CardColors {
  if (state === 'selected') return getSelectedCardColors(base, dark, name);
  if (state === 'disabled') {
    const text = { fg: muted.disabled.fg };
    return { ...muted.disabled, muted: text, accent: text, link: text };
  }
  const surface = state === 'active' ? base.bg : muted[state].bg;
  const over = (color: string) => getBlendFunction(dark)(surface, color);
  const fills = {
    active: base,
    focused: { ...muted.focused, border: over(base.border) },
    pressed: { ...muted.pressed, fg: base.fg },
  };
  return {
    ...fills[state],
    muted: { fg: over(palette.gray[dark ? 400 : 700].hex) },
    accent: { fg: over(palette.red[500].hex) },
    link: { fg: over(dark ? base.bg : base.fg) },
  };
}

/**
 * Returns the colours of a selected card, which has a strong background. Unlike on other cards, the texts must be
 * lighter than the background in the light mode, and darker in the dark mode.
 */
function getSelectedCardColors(base: ColorTriple, dark: boolean, name: string): CardColors {
  const scale = isNeutralVariant(name) ? palette.blue : getColorScale(name);
  const bg = scale[dark ? 400 : 500].hex;
  const over = (color: string) => getBlendFunction(!dark)(bg, color);
  return {
    bg,
    fg: dark ? BLACK : WHITE,
    border: scale[dark ? 300 : 400].hex,
    muted: { fg: over(palette.gray[dark ? 600 : 300].hex) },
    accent: { fg: over(palette.red[dark ? 600 : 500].hex) },
    link: { fg: over(dark ? base.bg : base.fg) },
  };
}

const createRecord = <Key extends string, Value>(keys: readonly Key[], value: (key: Key) => Value) =>
  Object.fromEntries(keys.map((key) => [key, value(key)])) as Record<Key, Value>;

/** Calculates each value on first access, because most screens use only one of many schemes. */
const createLazyRecord = <Key extends string, Value>(keys: readonly Key[], value: (key: Key) => Value) => {
  const cache: Partial<Record<Key, Value>> = {};
  const get = (key: Key) => {
    cache[key] ??= value(key);
    return cache[key];
  };
  const getters = createRecord(keys, (key) => ({ enumerable: true, get: () => get(key) }));
  return Object.defineProperties({}, getters) as Record<Key, Value>;
};

type Callbacks = {
  base: typeof base;
  solid: typeof solid;
  muted: typeof muted;
  spot: typeof spot;
  button: typeof button;
  form: typeof form;
  card: typeof card;
};

export function createColorTheme(make: Callbacks): ThemeColors {
  const scheme = (dark: boolean, name: ColorVariant): ColorScheme => {
    const base = make.base({ dark, name });
    const states = (create: Callbacks['solid']) =>
      createRecord(themeColorVariants, (variant) =>
        createRecord(themeStateProps, (state) => create({ base, dark, state, variant })),
      );
    const [solid, muted] = [states(make.solid), states(make.muted)];
    const form = (mode?: FormMode) => createRecord(themeStateProps, (state) => make.form({ base, dark, mode, state }));
    return {
      solid,
      muted,
      button: createRecord(themeButtonModes, (mode) =>
        createRecord(themeColorVariants, (variant) =>
          make.button({ base, mode, muted: muted[variant], solid: solid[variant], variant }),
        ),
      ),
      form: { ...form(), invalid: form('invalid') },
      card: createRecord(themeStateProps, (state) => make.card({ base, dark, muted: muted[name], name, state })),
      spot: createRecord(themeColorSpots, (key) => make.spot({ base, dark, key })),
    };
  };
  return createRecord(themeColorModes, (mode) =>
    createLazyRecord(themeColorVariants, (name) => scheme(mode === 'dark', name)),
  );
}

export const color = createColorTheme({ base, solid, muted, spot, button, form, card });
