import './fonts.css';
import './tokens.css';
import './base.css';
import type { ReactNode } from 'react';
import { Adaptative } from './adaptative';
import accountBrisel from './assets/account.svg?no-inline';
import accountCorvalet from './assets/account-corvalet.svg?no-inline';
import onBoarding from './assets/on-boarding.svg?no-inline';
import { colors, type VantorelColorsThemeData } from './colors';

export const textStyles = [
  'titleEdito',
  'title50',
  'title100',
  'paragraph300',
  'paragraph400',
  'paragraph500',
  'paragraph600',
  'paragraph700',
  'button500',
  'button600',
  'link',
] as const;
const spaces = [100, 200, 300, 400, 500, 600, 700, 800, 900] as const;
const radii = [100, 200, 300, 400, 500, 600] as const;
const sizes = [100, 200, 300, 400, 500, 600, 700, 800, 900, 1000, 1100, 1200] as const;

export type VantorelLabelSize = (typeof textStyles)[number];
export type VantorelFontSizesThemeData = Readonly<Record<VantorelLabelSize, number>>;
export type VantorelLineHeightThemeData = Readonly<Record<VantorelLabelSize, number>>;
export type VantorelSpacesThemeData = Readonly<Record<`space${(typeof spaces)[number]}`, number>>;
export type VantorelRadiusThemeData = Readonly<Record<`radius${(typeof radii)[number]}`, number>>;
export type VantorelSizesThemeData = Readonly<
  Record<`size${(typeof sizes)[number]}` | 'constantSize' | 'dividerThickness', number>
>;

/** The tokens as numbers, for code that measures or draws; style sheets use the custom properties. */
export interface VantorelThemeData {
  readonly colors: VantorelColorsThemeData;
  readonly borderWidth: { readonly regular: number };
  readonly fontSizes: VantorelFontSizesThemeData;
  readonly fontFamilies: { readonly body: string; readonly headline: string };
  readonly spaces: VantorelSpacesThemeData;
  readonly edgeInsets: { readonly horizontal: number };
  readonly animationDurations: { readonly regular: number; readonly fast: number; readonly slow: number };
  readonly imageURIs: { readonly accountImage: string; readonly onBoardingImage: string };
  readonly radius: VantorelRadiusThemeData;
  readonly sizes: VantorelSizesThemeData;
  readonly imageFilters: {
    readonly blurStrong: string;
    readonly blurLight: string;
    readonly blurMedium: string;
  };
  readonly shadows: { readonly boxShadow: string };
  readonly lineHeights: VantorelLineHeightThemeData;
}

const brand = () => document.documentElement.dataset.brand ?? 'brisel';

const kebab = (name: string) => name.replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`);

/** `tokens.css` is the one table of the tokens; the numbers are read from it. */
function readTokens(): VantorelThemeData {
  const style = getComputedStyle(document.documentElement);
  const number = (property: string) => Number.parseFloat(style.getPropertyValue(property));
  const table = <Name extends string>(names: readonly Name[], prefix = '--') =>
    Object.fromEntries(names.map((name) => [name, number(prefix + kebab(name))])) as Record<Name, number>;
  return {
    colors,
    borderWidth: { regular: number('--border-width') },
    fontSizes: table(textStyles, '--font-size-'),
    fontFamilies: { body: 'var(--font-body)', headline: 'var(--font-headline)' },
    spaces: table(spaces.map((step) => `space${step}` as const)),
    edgeInsets: { horizontal: number('--edge-horizontal') },
    animationDurations: { regular: 300, fast: 100, slow: 500 },
    imageURIs: {
      accountImage: brand() === 'corvalet' ? accountCorvalet : accountBrisel,
      onBoardingImage: onBoarding,
    },
    radius: table(radii.map((step) => `radius${step}` as const)),
    sizes: table([...sizes.map((step) => `size${step}` as const), 'constantSize', 'dividerThickness']),
    imageFilters: {
      blurStrong: 'var(--blur-strong)',
      blurLight: 'var(--blur-light)',
      blurMedium: 'var(--blur-medium)',
    },
    shadows: { boxShadow: 'var(--box-shadow)' },
    lineHeights: table(textStyles, '--line-height-'),
  };
}

// Colours follow brand and brightness by themselves, so a table a class of screen and brand is enough.
const tokens: Partial<Record<string, VantorelThemeData>> = {};

/** `VantorelTheme.of()` is a hook; it draws again only when the class of screen changes. */
export const VantorelTheme = {
  of: (): VantorelThemeData => {
    const { size } = Adaptative.of();
    return (tokens[`${size} ${brand()}`] ??= readTokens());
  },
};

/** Set once around the app: chooses the brand whose tokens the document shows. */
export function VantorelAdaptativeTheme({
  isSecondBrand,
  children,
}: {
  isSecondBrand: boolean;
  children: ReactNode;
}) {
  const chosen = isSecondBrand ? 'corvalet' : 'brisel';
  if (brand() !== chosen) document.documentElement.dataset.brand = chosen;
  return children;
}
