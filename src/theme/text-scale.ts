let scale: number | undefined;

/**
 * How much larger than the style sheets say this device draws texts, as its user has set it: for what is laid out
 * without measuring. Style sheets find it in `--text-scale`.
 */
export function textScale(): number {
  if (scale === undefined) {
    const line = document.createElement('div');
    line.style.cssText = 'position: absolute; visibility: hidden; line-height: 100px';
    line.textContent = '0';
    document.body.append(line);
    scale = line.offsetHeight / 100;
    line.remove();
    document.documentElement.style.setProperty('--text-scale', String(scale));
  }
  return scale;
}
