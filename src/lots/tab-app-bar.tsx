import { useLayer, useLayers } from '#navigation/react';
import { VantorelAppBar } from '#theme/pages/app-bar';
import { VantorelCalendarAppBarButton } from './sales/calendar-app-bar-button';

/** The header of a tab's own page. A notice may lay that over another page, and then there is a way back. */
export function TabAppBar({ title }: { title: string }) {
  const { id } = useLayer();
  const isRoot = useLayers().find((layer) => !layer.closing)?.id === id;
  return <VantorelAppBar title={title} showBackButton={!isRoot} action={<VantorelCalendarAppBarButton />} />;
}
