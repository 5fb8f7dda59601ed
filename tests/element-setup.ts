/*
 * Loads the English texts; importing modules wait for the top-level await.
 */
import { loadTexts } from '../src/l10n/s';

await loadTexts(['en']);
