/*
 * Lays out the basic elements in full: icons, buttons and labels. Buttons and labels are described
 * as data in module constants, and the section components map over them, so a new variant is added
 * by extending an array. No state is kept; the icons come straight from the list exported with the
 * icon component.
 */
import { VantorelIcon } from '#theme/basics/icon';
import { VantorelIconsTypes } from '#theme/basics/icon-types';
import { VantorelLabel, type VantorelLabelProps } from '#theme/basics/label';
import { VantorelButton, type VantorelButtonProps, type VantorelButtonType } from '#theme/controls/button';
import styles from './sections.module.css';

/** Every icon there is. */
export const IconsSection = () => (
  <div className={styles.icons}>
    {VantorelIconsTypes.map((icon) => (
      <VantorelIcon key={icon} icon={icon} blendMode="srcIn" />
    ))}
  </div>
);

/**
 * Used twice below, once for the enabled and once for the disabled buttons, so a type added here
 * yields two more.
 */
const types: VantorelButtonType[] = ['primary', 'outlined', 'secondary'];

/**
 * Ten buttons: three enabled, three disabled and four single variants. An entry names just what
 * differs, as it is spread after the defaults primary and expanded: scaledDown replaces the size
 * and keeps the type. Labels act as React keys, which is why the disabled ones get a suffix, as in
 * outlined disabled.
 */
const buttons: (Partial<VantorelButtonProps> & { label: string })[] = [
  ...types.map((type) => ({ type, label: type, onTap: () => console.log(`Button tapped: ${type}`) })),
  ...types.map((type) => ({ type, label: `${type} disabled`, enabled: false })),
  { label: 'Rounded', rounded: true },
  { label: 'with icon', rounded: true, leadingIcon: 'bell', trailingIcon: 'arrowRight' },
  { label: 'loading', loading: true, leadingIcon: 'bell', trailingIcon: 'arrowRight' },
  { label: 'scaledDown', size: 'scaledDown' },
];

/** The button in each of its types and states. */
export const ButtonSection = () => (
  <div className={styles.buttons}>
    {buttons.map((button) => (
      <VantorelButton key={button.label} type="primary" size="expanded" {...button} />
    ))}
  </div>
);

/**
 * The type admits four styling props besides the text, so an entry cannot set anything else on a
 * label. The text is also the key and has to be unique: the first two entries look alike in style
 * but differ in wording, and the medium paragraphs carry a prefix.
 */
const labels: (Pick<VantorelLabelProps, 'size' | 'medium' | 'letterSpacing' | 'underline'> & {
  text: string;
})[] = [
  { text: 'Labels', size: 'title100', medium: true, letterSpacing: 1 },
  { text: 'Title 100', size: 'title100', medium: true, letterSpacing: 1 },
  { text: 'TitleEdito', size: 'titleEdito', medium: true, letterSpacing: 1 },
  { text: 'Paragraph 400', size: 'paragraph400' },
  { text: 'Paragraph 500', size: 'paragraph500' },
  { text: 'Paragraph 600', size: 'paragraph600' },
  { text: 'Medium Paragraph 400', size: 'paragraph400', medium: true },
  { text: 'Medium Paragraph 500', size: 'paragraph500', medium: true },
  { text: 'Medium Paragraph 600', size: 'paragraph600', medium: true },
  { text: 'button 500', size: 'button500', medium: true },
  { text: 'button 600', size: 'button600', medium: true },
  { text: 'link', size: 'link', medium: true, underline: true },
];

/** The main text sizes. */
export const LabelsSection = () => (
  <div className={styles.labels}>
    {labels.map((label) => (
      <VantorelLabel key={label.text} {...label} />
    ))}
  </div>
);
