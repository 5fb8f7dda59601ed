import { CheatCodeLayout as Menu } from '#features/developer/cheat-code-layout';
import { MockPicker } from './mocked-app';

/** The debug menu of the development server, where mocks can be chosen too. */
export const CheatCodeLayout = () => (
  <Menu>
    <MockPicker />
  </Menu>
);
