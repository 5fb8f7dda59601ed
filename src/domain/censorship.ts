import { DozPhoto } from '#backend/api/photo';

export type Censorship = 'none' | 'withdrawn' | 'nazi' | 'mature';

/** What the house may say besides ("unpublished") hides nothing. */
export function toCensorship(value: { readonly name: string } | undefined): Censorship {
  const name = value?.name;
  return name === 'withdrawn' || name === 'nazi' || name === 'mature' ? name : 'none';
}

export interface Viewer {
  /** The house has checked who this is. */
  isVerified?: boolean;
  /** Chose to see mature content. */
  showsMature: boolean;
  /** The short code of the interface's language. */
  language: string;
}

/** The pictures of a lot that this viewer may see. */
export function getPhotosAccordingToCensorship(
  photos: readonly DozPhoto[] | undefined,
  censorship: Censorship,
  { isVerified = false, showsMature, language }: Viewer,
): readonly DozPhoto[] {
  if (!photos?.length || censorship === 'nazi') return [];
  if (censorship !== 'mature' || showsMature) return photos;
  if (isVerified) return [DozPhoto.build({ path: 'mature.jpg' }), ...photos];
  return [DozPhoto.build({ path: `icon-img-mature-${language === 'fr' ? 'fr' : 'en'}.png` })];
}
