/** As browsers write them; times are in microseconds, `tdur` is what the thread itself worked. */
export interface TraceEvent {
  name: string;
  pid: number;
  tid: number;
  ts: number;
  dur?: number;
  tdur?: number;
  args: { data?: { type?: string }; elementCount?: number };
}

/**
 * What the page's own thread did from a tap until the frame that was drawn after the mark "there": how long it worked,
 * in milliseconds, and how many elements it styled.
 */
export function costOf(events: readonly TraceEvent[]) {
  const click = events.find(({ name, args }) => name === 'EventDispatch' && args.data?.type === 'click')!;
  const after = events
    .filter(({ pid, tid, ts, dur = 0 }) => pid === click.pid && tid === click.tid && ts + dur >= click.ts)
    .sort((a, b) => a.ts - b.ts);
  const there = after.findIndex(({ name }) => name === 'there');
  const frame = after.findIndex(({ name }, index) => index > there && name === 'Layerize');
  if (frame < 0) throw new Error('No frame came after the tap');
  const until = after.slice(0, frame);
  const sum = (name: string, of: (event: TraceEvent) => number | undefined) =>
    until.filter((event) => event.name === name).reduce((total, event) => total + (of(event) ?? 0), 0);
  return {
    work: sum('ThreadControllerImpl::RunTask', ({ tdur }) => tdur) / 1000,
    restyled: sum('UpdateLayoutTree', ({ args }) => args.elementCount),
  };
}
