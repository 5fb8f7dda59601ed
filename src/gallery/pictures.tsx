/*
 * Shows the image placeholders in their loading and error modes, and the pictures that the theme
 * supplies.
 */
import { ImagePlaceholder } from '#theme/pictures/image-placeholder';
import { VantorelTheme } from '#theme/theme';
import type { Samples } from './samples';

export const samples: Samples = {
  Placeholders: () => (
    <div style={{ display: 'grid', gridTemplateColumns: 'repeat(3, 1fr)', height: 110, gap: 8 }}>
      <ImagePlaceholder mode="loading" />
      <ImagePlaceholder mode="error" />
    </div>
  ),
  'Pictures of the theme': () => {
    // Read while drawing, not when the module loads, so the addresses come from the theme as it
    // stands at that moment. They serve as keys as well and therefore have to differ.
    const { accountImage, onBoardingImage } = VantorelTheme.of().imageURIs;
    return [accountImage, onBoardingImage].map((address) => (
      <img
        key={address}
        src={address}
        alt=""
        style={{ width: '100%', height: 260, objectFit: 'cover', objectPosition: 'top' }}
      />
    ));
  },
};
