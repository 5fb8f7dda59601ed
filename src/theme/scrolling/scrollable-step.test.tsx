/*
 * Mounts the step in a real browser page with little height, focuses its field and expects the
 * field to end up wholly visible.
 */
import { expect, onTestFinished, test } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { VantorelScrollableStep } from './scrollable-step';
import '../theme';

test('a field that is filled in stays in sight above the keyboard of a phone held sideways', async () => {
  const { innerWidth, innerHeight } = window;
  // Registered before the resize, so the old size comes back even when an assertion fails.
  onTestFinished(() => page.viewport(innerWidth, innerHeight));
  await page.viewport(844, 200);
  // The field's 40 px and the action's 80 px exceed the frame's 100 px.
  await render(
    <div style={{ height: 100 }}>
      <VantorelScrollableStep
        content={
          <div style={{ paddingBlock: 150 }}>
            <input style={{ height: 40 }} />
          </div>
        }
        bottomCta={<div style={{ height: 80 }} />}
      />
    </div>,
  );
  const field = page.getByRole('textbox').element() as HTMLElement;
  field.focus();
  await expect.element(field).toBeInViewport({ ratio: 1 });
});
