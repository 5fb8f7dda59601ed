import { createContext, useContext, useMemo } from 'react';
import { notifierProvider } from '#state/notifier';
import { useContainer, useWatch } from '#state/react';
import { type Layer, Navigator } from './navigator';
import { type PageName, type ParamsOf, readParams } from './pages';

const layersProvider = notifierProvider(() => new Navigator(), { keepAlive: true });
export const navigatorProvider = layersProvider.notifier;

/** Set around everything that a layer draws. */
export const LayerContext = createContext<Layer | undefined>(undefined);

export function useNavigator(): Navigator {
  return useContainer().read(navigatorProvider);
}

/** The page, sheet, popup or dialog that this element is part of, with its own parameters. */
export function useLayer(): Layer {
  const layer = useContext(LayerContext);
  if (!layer) throw new Error('No layer around this element');
  return layer;
}

/** Every layer to draw, from the bottom up, those on their way out included. */
export function useLayers(): readonly Layer[] {
  return useWatch(layersProvider);
}

/** Whether this element's layer is the live one, which nothing covers. */
export function useIsTop(): boolean {
  const { id } = useLayer();
  return useWatch(layersProvider, (layers) => layers.findLast((layer) => !layer.closing)?.id === id);
}

/** Whether no other page covers this element's own; sheets may lie over it. */
export function useIsPageInSight(): boolean {
  const { id } = useLayer();
  const isInSight = (layers: readonly Layer[]) =>
    layers.findLast(({ closing, kind }) => !closing && kind !== 'overlay')?.id === id;
  return useWatch(layersProvider, isInSight);
}

/** What the address says to the page that this element is part of; nothing on other pages. */
export function useParams<Name extends PageName>(page: Name): Partial<ParamsOf<Name>> {
  const layer = useContext(LayerContext);
  const params = layer?.page === page ? layer.params : undefined;
  const query = layer?.page === page ? layer.query : undefined;
  return useMemo(() => (params && query ? readParams(page, params, query) : {}), [page, params, query]);
}
