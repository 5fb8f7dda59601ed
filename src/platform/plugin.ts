interface Shell {
  Capacitor?: { Plugins?: Record<string, unknown> };
}

/** The app runs in the phone's shell rather than in a browser. */
export const isInShell = () => (globalThis as Shell).Capacitor !== undefined;

/** What a plugin of the phone's shell offers. The shell fills the list itself; in a browser there is none. */
export const pluginNamed = <Plugin>(name: string): Plugin | undefined =>
  (globalThis as Shell).Capacitor?.Plugins?.[name] as Plugin | undefined;

/** Hears an event of a plugin until the returned function is called. One that came earlier may still arrive. */
export type AddListener<Events> = <Name extends keyof Events>(
  name: Name,
  listener: (event: Events[Name]) => void,
) => { remove(): unknown };
