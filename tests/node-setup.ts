/*
 * Gives Node an IndexedDB, a WebSocket and the English texts.
 */
import 'fake-indexeddb/auto';
import WebSocket from 'ws';
import { loadTexts } from '../src/l10n/s';

globalThis.WebSocket ??= WebSocket as unknown as typeof globalThis.WebSocket;

await loadTexts(['en']);
