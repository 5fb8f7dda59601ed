import { type Doors, doorsProvider } from '#domain/doors';
import { navigatorProvider } from '#navigation/react';
import { override, type Ref } from '#state/provider';

/** Stands in for the sign-in screens on the development server. */
const signInByPrompt =
  (ref: Ref): Doors['signIn'] =>
  async ({ onCloseAuthenticated } = {}) => {
    const text = window.prompt('E-mail address and password', 'buyer@example.test Marteau-27!');
    const [email, password] = text?.split(' ') ?? [];
    if (!email || !password) return;
    const { updateUserProvider } = await import('#stores/user/user');
    try {
      await ref.read(updateUserProvider).signInThenUpdateUser(email, password);
    } catch {
      window.alert('The house does not let you in with that.');
      return;
    }
    onCloseAuthenticated?.();
  };

/** What lies behind each door. Load it when it is opened: `import('#flows/…')`. */
export const doors = override(doorsProvider, (ref) => ({
  async similarLots(lotId: number) {
    const { SimilarLotsPage } = await import('#features/search/similar-lots-page');
    await SimilarLotsPage.show(ref.read(navigatorProvider), lotId);
  },
  ...(import.meta.env.DEV && { signIn: signInByPrompt(ref) }),
}));
