let loading: Promise<void> | undefined;

async function insertSheet() {
  const { drawings } = await import('./icon-sheet');
  const icons = Object.entries(drawings).map(([name, svg]) => svg.replace('<svg', `<svg id="icon-${name}"`));
  const sheet = new DOMParser().parseFromString(
    `<svg xmlns="http://www.w3.org/2000/svg" aria-hidden="true" display="none">${icons.join('')}</svg>`,
    'image/svg+xml',
  );
  document.body.append(document.adoptNode(sheet.documentElement));
}

/** Puts the drawings into the document once; every icon on screen then shows by itself. */
export const IconsCache = {
  load(): Promise<void> {
    loading ??= insertSheet().catch(() => {
      loading = undefined;
    });
    return loading;
  },
};
