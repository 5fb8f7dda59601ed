/*
 * Finds out which version of the app and which operating system are in use. Both async functions
 * ask a plugin of the phone's shell first; without it, the version comes from constants and the
 * system from the user agent, matched against an ordered table.
 */
import { pluginNamed } from './plugin';

declare const __APP_VERSION__: string;
declare const __APP_BUILD_NUMBER__: string;

export interface PackageInfo {
  appName: string;
  version: string;
  buildNumber: string;
}

interface AppPlugin {
  getInfo(): Promise<{ name: string; version: string; build: string }>;
}

/** What is installed on this device. */
export async function packageInfo(): Promise<PackageInfo> {
  const installed = await pluginNamed<AppPlugin>('App')?.getInfo();
  if (installed) {
    return { appName: installed.name, version: installed.version, buildNumber: installed.build };
  }
  return { appName: 'Brisel Online', version: __APP_VERSION__, buildNumber: __APP_BUILD_NUMBER__ };
}

export interface OperatingSystem {
  name: string;
  version: string;
}

/**
 * The first match wins, so the order counts: Android agents also say Linux, and an iPhone's says
 * "like Mac OS X". The empty group after Linux yields an empty version instead of undefined.
 */
const systems: [RegExp, string][] = [
  [/Android ?([\d.]*)/, 'Android'],
  [/(?:iPhone|iPad|CPU).*? OS ([\d_]+)/, 'iOS'],
  [/Windows NT ([\d.]+)/, 'Windows'],
  [/Mac OS X ([\d_.]+)/, 'macOS'],
  [/Linux()/, 'Linux'],
];

/** As the browser names it, at once: a tablet may call itself a Mac. */
export function systemOfBrowser(userAgent = globalThis.navigator?.userAgent ?? ''): OperatingSystem {
  for (const [pattern, name] of systems) {
    const match = pattern.exec(userAgent);
    // "CPU iPhone OS 17_5 like Mac OS X" gives iOS and 17.5.
    if (match) return { name, version: match[1]!.replaceAll('_', '.') };
  }
  return { name: 'Unknown', version: '' };
}

interface DevicePlugin {
  getInfo(): Promise<{ operatingSystem: string; osVersion: string }>;
}

const phoneSystems: Record<string, string> = { android: 'Android', ios: 'iOS' };

export async function operatingSystem(): Promise<OperatingSystem> {
  const device = await pluginNamed<DevicePlugin>('Device')?.getInfo();
  if (!device) return systemOfBrowser();
  const { operatingSystem: system, osVersion } = device;
  // A system outside the table keeps the plugin's own name.
  return { name: phoneSystems[system] ?? system, version: osVersion };
}
