/*
 * Puts the gallery's sections for icons, buttons and labels into a page of the app, to see them as
 * this device renders them. The sections come from the gallery; the page adds the frame, the gaps
 * and two titles.
 */
import { ButtonSection, IconsSection, LabelsSection } from '#gallery/sections';
import { VantorelGap } from '#theme/basics/gap';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelAppBar } from '#theme/pages/app-bar';
import { PageFrame } from '#theme/pages/page-frame';
import styles from './developer-page.module.css';

/** The design system on this very device. */
export function ThemeTestLayout() {
  return (
    <PageFrame bar={<VantorelAppBar />}>
      <div className={styles.body}>
        <Title text="Icons" />
        <IconsSection />
        <VantorelGap spacing={3} />
        <Title text="Buttons" />
        <ButtonSection />
        <VantorelGap spacing={3} />
        <LabelsSection />
      </div>
    </PageFrame>
  );
}

/**
 * Rendered as an h2, so the sections can be found as headings whatever the text size.
 */
const Title = ({ text }: { text: string }) => (
  <VantorelLabel as="h2" text={text} size="title100" medium letterSpacing={1} />
);
