import { useLayer } from '#navigation/react';

/** Stands in for every page whose feature isn't there yet. */
export function ComingPage() {
  const { page } = useLayer();
  return <p>{page}</p>;
}
