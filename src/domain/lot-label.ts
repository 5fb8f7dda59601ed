import type { S } from '#l10n/s';

const longest = 30;

function excerpt(description: string): string {
  const stop = description.indexOf('.');
  if (stop >= 0 && stop < longest) return description.slice(0, stop + 1);
  return stop >= longest || description.length > longest
    ? `${description.slice(0, longest)}...`
    : description;
}

/** The lot's number and the beginning of its description. The texts add the word "Lot". */
export function getLabel(
  description: string | undefined,
  number: string | undefined,
  s?: Pick<S, 'lotLabel'>,
): string {
  const prefix = !number ? '' : s ? `${s.lotLabel} ${number}` : number;
  return [prefix, description && excerpt(description)].filter(Boolean).join(' - ');
}
