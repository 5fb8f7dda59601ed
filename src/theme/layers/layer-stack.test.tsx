import { expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { navigatorProvider } from '#navigation/react';
import { Container } from '#state/provider';
import { ContainerScope } from '#state/react';
import { LayerStack } from './layer-stack';

async function openStack(path: string) {
  const container = new Container();
  const navigator = container.read(navigatorProvider);
  await navigator.open(path);
  const screen = await render(
    <ContainerScope container={container}>
      <LayerStack
        draw={(layer) => (layer.page ? <input aria-label={layer.path} /> : (layer.content as string))}
        shell={(pages) => (
          <>
            {pages}
            <nav>tabs</nav>
          </>
        )}
      />
    </ContainerScope>,
  );
  const field = (name: string) => screen.container.querySelector<HTMLElement>(`[aria-label="${name}"]`)!;
  return { navigator, screen, field };
}

test('only the top page can be used; those below keep what was typed into them', async () => {
  const { navigator, field } = await openStack('/sales/lot/12');
  const home = field('/sales') as HTMLInputElement;
  home.value = 'kept';
  expect(home.closest('[inert]')).not.toBeNull();
  expect(getComputedStyle(home).visibility).toBe('hidden');
  expect(field('/sales/lot/12').closest('[inert]')).toBeNull();

  navigator.pop();
  await expect.poll(() => field('/sales/lot/12')).toBeNull();
  expect(field('/sales')).toBe(home);
  expect(home.closest('[inert]')).toBeNull();
  expect(getComputedStyle(home).visibility).toBe('visible');
});

test('a sheet covers the tab bar and gives the focus back', async () => {
  const { navigator, screen, field } = await openStack('/sales');
  const tabs = screen.getByText('tabs', { exact: true }).element();
  field('/sales').focus();
  const sheet = navigator.show('a sheet');
  await expect.poll(() => tabs.closest('[inert]')).not.toBeNull();
  expect(document.activeElement?.textContent).toBe('a sheet');
  await navigator.goTo('LotDetailsLayout', { lotId: 5 });
  await expect.poll(() => field('/sales/lot/5')).not.toBeNull();
  expect(tabs.parentElement?.contains(field('/sales/lot/5'))).toBe(false);
  navigator.close(sheet.id);
  await expect.poll(() => screen.container.textContent).toBe('tabs');
  expect(document.activeElement).toBe(field('/sales'));
});
