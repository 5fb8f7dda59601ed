/*
 * Shows a sample dialog with filler text, to try out how dialogs look and close. `show` wraps it
 * in a popup on the given navigator, and the button closes the layer that the dialog stands in.
 */
import type { Navigator } from '#navigation/navigator';
import { useLayer, useNavigator } from '#navigation/react';
import { VantorelLabel } from '#theme/basics/label';
import { VantorelButton } from '#theme/controls/button';
import { VantorelDialog } from '#theme/layers/dialog';
import { VantorelPopup } from '#theme/layers/popup';

const text =
  'Lorem ipsum dolor sit amet, consectetur adipiscing elit. Sed do eiusmod tempor incididunt ut labore et dolore magna aliqua.';

/** An example of a dialog. */
export function CheatCodeDialog() {
  const navigator = useNavigator();
  // Closing by this id aims at the dialog's own layer, whichever layer happens to be on top.
  const { id } = useLayer();
  return (
    <VantorelDialog title="Titre">
      <VantorelLabel
        text={text}
        size="paragraph500"
        textAlign="center"
        maxLines={3}
        autoSize
        overflow="ellipsis"
      />
      <VantorelButton
        type="primary"
        size="expanded"
        rounded
        label="Example button"
        onTap={() => navigator.close(id)}
      />
    </VantorelDialog>
  );
}

// Resolves without a value, since the example has no answer to give.
CheatCodeDialog.show = (navigator: Navigator): Promise<void> =>
  VantorelPopup.show<void>(navigator, { child: <CheatCodeDialog /> });
