import { type ComponentType, createElement, type ReactNode } from 'react';

/**
 * What surrounds the page stack, outermost first. The order is fixed: whatever replaces the pages leaves the
 * wrappers around it at work.
 */
const wrappers: ComponentType<{ children: ReactNode }>[] = [];

export function Wrappers({ children }: { children: ReactNode }) {
  return wrappers.reduceRight((inner, Wrapper) => createElement(Wrapper, null, inner), children);
}
