import { authUserIdProvider } from '#backend/session';
import { useLayer, useNavigator } from '#navigation/react';
import { useListen } from '#state/react';

/** Another tab can sign somebody else in: nobody confirms what they have not asked for. */
export function useCloseWithUser() {
  const navigator = useNavigator();
  const { id } = useLayer();
  useListen(authUserIdProvider, () => navigator.close(id));
}
