/*
 * Collects the samples of the sibling modules, narrows them by the query string and draws the rest
 * under one container and theme. The module runs once from top to bottom: gather, filter, load the
 * texts, render. Because the query is read just once, the links work by loading the page again
 * with another query.
 */
import { StrictMode } from 'react';
import { createRoot } from 'react-dom/client';
import { Configuration, configurationSlot } from '#configuration/configuration';
import { loadTexts } from '#l10n/s';
import { Container, override } from '#state/provider';
import { ContainerScope } from '#state/react';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelAdaptativeTheme } from '#theme/theme';
import styles from './gallery.module.css';
import type { Samples } from './samples';

// Served in development only, to hold each element against its design: all of them, those of a folder
// (gallery.html?controls) or one (gallery.html?controls/Buttons).
const files = import.meta.glob<{ samples?: Samples }>(['./*.tsx', '!./gallery.tsx', '!./samples.tsx'], {
  eager: true,
});
/**
 * Titles may hold spaces, hence the decoding: ?layers/Long%20sheet gives layers/Long sheet.
 * Without a query this is an empty string, which lets every sample through.
 */
const wanted = decodeURIComponent(location.search.slice(1));
/**
 * A module that exports no samples counts as an empty record. For ./flows.tsx the slice drops the
 * leading ./ and the trailing .tsx, so its Stepper gets the path flows/Stepper.
 */
const samples = Object.entries(files).flatMap(([file, { samples = {} }]) => {
  const folder = file.slice(2, -4);
  return Object.entries(samples).map(([title, Sample]) => ({ folder, path: `${folder}/${title}`, Sample }));
});
const folders = [...new Set(samples.map(({ folder }) => folder))];
/**
 * Folder and path must match exactly, including case; a partial title shows no sample.
 */
const shown = samples.filter(({ folder, path }) => !wanted || wanted === folder || wanted === path);

// Rendering waits for the texts. If loading fails, the lines below do not run and the page stays
// empty.
await loadTexts();
const container = new Container([override(configurationSlot, () => Configuration.briselLive('1', '1'))]);
createRoot(document.getElementById('root')!).render(
  <StrictMode>
    <ContainerScope container={container}>
      <VantorelAdaptativeTheme isSecondBrand={false}>
        <nav className={styles.folders}>
          {['', ...folders].map((folder) => (
            <a key={folder} href={`?${folder}`} aria-current={folder === wanted ? 'page' : undefined}>
              {folder || 'all'}
            </a>
          ))}
        </nav>
        {shown.map(({ path, Sample }) => (
          <section key={path} className={styles.sample}>
            <a href={`?${path}`}>
              <VantorelLabel as="h2" size="titleEdito" text={path} />
            </a>
            <Sample />
          </section>
        ))}
      </VantorelAdaptativeTheme>
    </ContainerScope>
  </StrictMode>,
);
