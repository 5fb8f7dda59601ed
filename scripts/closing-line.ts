import type { Reporter, TestCase, TestModule } from 'vitest/node';

const nameOf = (test: TestCase) => `${test.module.relativeModuleId} > ${test.fullName}`;

const firstFault = (test: TestCase) => test.result().errors?.[0]?.message.split('\n')[0];

/** Names the tests that needed another attempt, and ends every run with one plain line that counts all of them. */
export default class ClosingLine implements Reporter {
  onTestRunEnd(modules: readonly TestModule[]) {
    const tests = modules.flatMap((module) => [...module.children.allTests()]);
    const count = (state: string) => tests.filter((test) => test.result().state === state).length;
    const flaky = tests.filter((test) => test.diagnostic()?.flaky);
    if (flaky.length > 0) console.log('\nPassed only at another attempt:');
    for (const test of flaky) console.log(`${nameOf(test)}: ${firstFault(test)}`);
    console.log(`\n${count('passed')} passed, ${count('failed')} failed, ${count('skipped')} skipped`);
  }
}
