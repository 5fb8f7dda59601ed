/**
 * Scrolls through a bare list of the photos that the page shows. Gives the longest time between two frames: what the
 * machine takes by itself. Runs in the page, where nothing else of this file is known.
 */
export async function scrollBareList({ speed, distance }: { speed: number; distance: number }) {
  const frame = () => new Promise<number>(requestAnimationFrame);
  const shown = document.querySelector<HTMLImageElement>('li img[data-loaded]')!;
  const canvas = new OffscreenCanvas(shown.naturalWidth, shown.naturalHeight);
  canvas.getContext('2d')!.drawImage(shown, 0, 0);
  const file = await canvas.convertToBlob({ type: 'image/jpeg' });
  const height = 240;
  const photos = Array.from({ length: 2 * Math.ceil((distance + innerHeight) / height) }, () => {
    const photo = new Image();
    photo.decoding = 'async';
    // An address of its own, so that each is decoded.
    photo.src = URL.createObjectURL(file);
    photo.style.cssText = `display: block; width: 100%; height: ${height}px; object-fit: cover`;
    return photo;
  });
  const list = document.createElement('div');
  list.style.cssText =
    'position: fixed; inset: 0; z-index: 9; overflow: auto; columns: 2; background: #181818';
  list.append(...photos);
  document.body.append(list);
  for (let count = 0; count < 30; count++) await frame();
  let longest = 0;
  let last = await frame();
  for (let passed = 0; passed < distance; passed += speed) {
    list.scrollTop += speed;
    const next = await frame();
    longest = Math.max(longest, next - last);
    last = next;
  }
  list.remove();
  for (const { src } of photos) URL.revokeObjectURL(src);
  return longest;
}
