// The build for older browsers: phones keep their web view for years.
import { GlobalWorkerOptions, getDocument } from 'pdfjs-dist/legacy/build/pdf.mjs';
import worker from 'pdfjs-dist/legacy/build/pdf.worker.min.mjs?url';

GlobalWorkerOptions.workerSrc = worker;

/** Ahead of the reader, which keeps for as long as the app runs that its worker didn't come, and then opens nothing. */
export async function fetchWorker(): Promise<void> {
  const answer = await fetch(worker);
  if (!answer.ok) throw new Error(`The reader's worker came with status ${answer.status}.`);
  await answer.blob();
}

export const openDocument = (data: Uint8Array) => getDocument({ data });
