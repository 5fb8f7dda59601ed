import type { Reporter, TestModule } from 'vitest/node';

/** Ends every run with one plain line that counts all of its tests. */
export default class ClosingLine implements Reporter {
  onTestRunEnd(modules: readonly TestModule[]) {
    let passed = 0;
    let failed = 0;
    for (const module of modules) {
      const tests = [...module.children.allTests()];
      passed += tests.filter((test) => test.result().state === 'passed').length;
      failed += tests.filter((test) => test.result().state === 'failed').length;
    }
    console.log(`\n${passed} passed, ${failed} failed`);
  }
}
