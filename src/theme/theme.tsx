import './fonts.css';
import './tokens.css';
import './base.css';
import type { ReactNode } from 'react';
import accountBrisel from './assets/account.svg?no-inline';
import accountCorvalet from './assets/account-corvalet.svg?no-inline';
import onBoarding from './assets/on-boarding.svg?no-inline';
import { textScale } from './text-scale';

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

export type VantorelLabelSize = (typeof textStyles)[number];

const brand = () => document.documentElement.dataset.brand ?? 'brisel';

/** All other tokens are custom properties: see `tokens.css`. */
export const VantorelTheme = {
  of: () => ({
    imageURIs: {
      accountImage: brand() === 'corvalet' ? accountCorvalet : accountBrisel,
      onBoardingImage: onBoarding,
    },
  }),
};

/** Set once around the app: chooses the tokens that the document shows, by its brand and the device's text. */
export function VantorelAdaptativeTheme({
  isSecondBrand,
  children,
}: {
  isSecondBrand: boolean;
  children: ReactNode;
}) {
  const chosen = isSecondBrand ? 'corvalet' : 'brisel';
  if (brand() !== chosen) document.documentElement.dataset.brand = chosen;
  textScale();
  return children;
}
