import { type ReactNode, useState } from 'react';
import type { Override } from '#state/provider';

/** Makes one screen show a fixed state, without the house. */
export interface Mock {
  name: string;
  overrides: readonly Override[];
}

/** The states of one screen to choose from. */
export interface MockGroup {
  name: string;
  members: readonly Mock[];
}

interface Props {
  /** Whether mocks may replace what is live. */
  enabled: boolean;
  groups: readonly MockGroup[];
  /** The places of the chosen mocks; the first of each group where nothing is said. */
  chosen?: readonly number[];
  /** Everything below, with the overrides to apply. */
  builder: (overrides: readonly Override[]) => ReactNode;
}

export function Mocker({ enabled, groups, chosen = [], builder }: Props) {
  const [selectedMocks] = useState(() =>
    groups.map(({ members }, index) => members[chosen[index] ?? 0] ?? members[0]!),
  );
  return builder(enabled ? selectedMocks.flatMap(({ overrides }) => overrides) : []);
}
