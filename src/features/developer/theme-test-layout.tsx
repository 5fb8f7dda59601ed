import { ButtonSection, IconsSection, LabelsSection } from '#gallery/sections';
import { VantorelGap } from '#theme/basics/gap';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelAppBar } from '#theme/pages/app-bar';
import styles from './developer-page.module.css';

/** The design system on this very device. */
export function ThemeTestLayout() {
  return (
    <div className={styles.page}>
      <VantorelAppBar />
      <div className={styles.body}>
        <Title text="Icons" />
        <IconsSection />
        <VantorelGap spacing={3} />
        <Title text="Buttons" />
        <ButtonSection />
        <VantorelGap spacing={3} />
        <LabelsSection />
      </div>
    </div>
  );
}

const Title = ({ text }: { text: string }) => (
  <VantorelLabel as="h2" text={text} size="title100" medium letterSpacing={1} />
);
