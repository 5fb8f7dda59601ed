/*
 * Calls `run` once when the module loads and leaves its result unused.
 */
import { run } from './start-up';

void run();
