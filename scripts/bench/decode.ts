import { type Figure, runInBrowser } from '../measure';

/** From the text of an answer to its values, beside JSON.parse and a check of the same shape by zod. */
export default async function* decode(): AsyncGenerator<Figure> {
  const ratios = await runInBrowser<Record<string, number>>('scripts/bench/pages/decode.ts');
  for (const [answer, value] of Object.entries(ratios)) {
    yield { figure: `decoding ${answer}, beside zod`, value, limit: 1, unit: '×' };
  }
}
