declare const __APP_VERSION__: string;
declare const __APP_BUILD_NUMBER__: string;

export interface PackageInfo {
  appName: string;
  version: string;
  buildNumber: string;
}

/** What is installed on this device. */
export async function packageInfo(): Promise<PackageInfo> {
  return { appName: 'Brisel Online', version: __APP_VERSION__, buildNumber: __APP_BUILD_NUMBER__ };
}

export interface OperatingSystem {
  name: string;
  version: string;
}

const systems: [RegExp, string][] = [
  [/Android ?([\d.]*)/, 'Android'],
  [/(?:iPhone|iPad|CPU).*? OS ([\d_]+)/, 'iOS'],
  [/Windows NT ([\d.]+)/, 'Windows'],
  [/Mac OS X ([\d_.]+)/, 'macOS'],
  [/Linux()/, 'Linux'],
];

export function operatingSystem(userAgent = globalThis.navigator?.userAgent ?? ''): OperatingSystem {
  for (const [pattern, name] of systems) {
    const match = pattern.exec(userAgent);
    if (match) return { name, version: match[1]!.replaceAll('_', '.') };
  }
  return { name: 'Unknown', version: '' };
}
