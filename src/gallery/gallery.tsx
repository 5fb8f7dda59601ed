import { StrictMode } from 'react';
import { createRoot } from 'react-dom/client';
import { loadTexts } from '#l10n/s';
import { Container } from '#state/provider';
import { ContainerScope } from '#state/react';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelAdaptativeTheme } from '#theme/theme';
import type { Samples } from './samples';

// Served in development only, to hold each element against its design: /src/gallery/gallery.html?Buttons
const files = import.meta.glob<{ samples?: Samples }>(['./*.tsx', '!./gallery.tsx'], { eager: true });
const wanted = decodeURIComponent(location.search.slice(1));
const samples = Object.values(files)
  .flatMap((file) => Object.entries(file.samples ?? {}))
  .filter(([title]) => !wanted || title === wanted);

await loadTexts();
createRoot(document.getElementById('root')!).render(
  <StrictMode>
    <ContainerScope container={new Container()}>
      <VantorelAdaptativeTheme isSecondBrand={false}>
        {samples.map(([title, Sample]) => (
          <section
            key={title}
            style={{
              display: 'grid',
              gridTemplateColumns: 'minmax(0, 1fr)',
              gap: 12,
              padding: '16px var(--edge-horizontal)',
            }}
          >
            <VantorelLabel as="h2" size="titleEdito" text={title} />
            <Sample />
          </section>
        ))}
      </VantorelAdaptativeTheme>
    </ContainerScope>
  </StrictMode>,
);
