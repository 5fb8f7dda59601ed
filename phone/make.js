// Makes the native projects of the app anew, ready for Android Studio and Xcode.
import { execFileSync } from 'node:child_process';
import { cpSync, existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import manifest from '../package.json' with { type: 'json' };
import { buildNumber } from '../scripts/build-number.js';
import { ensurePackages } from '../scripts/packages.js';
import { checkedSettings, gapsIn, tellGaps } from '../scripts/settings.js';
import shell from './capacitor.config.json' with { type: 'json' };

const here = import.meta.dirname;
const root = join(here, '..');

/** Runs tools of this folder's packages. They want a newer Node than the app, whose package installs it by a script. */
function run(command, env = {}) {
  execFileSync('npx', ['--yes', '--ignore-scripts=false', '--package=node@22', '-c', command], {
    cwd: here,
    env: { ...process.env, ...env },
    stdio: ['ignore', 'ignore', 'inherit'],
  });
}

function edit(file, change) {
  const path = join(here, file);
  const text = readFileSync(path, 'utf8');
  const changed = change(text);
  if (changed === text) throw new Error(`${file} is not as expected`);
  writeFileSync(path, changed);
}

async function buildApp() {
  const { build } = await import('vite');
  await build({ root, logLevel: 'warn' });
}

function makeProjects(settings) {
  for (const folder of ['android', 'ios']) rmSync(join(here, folder), { recursive: true, force: true });
  run('cap add android && cap add ios');
  const hostOf = (site) => new URL(site).hostname;
  const { VITE_SITE_ORIGIN: site, VITE_SECOND_SITE_ORIGIN: secondSite } = settings;
  run('trapeze run project.yaml -y --android-project android --ios-project ios/App', {
    VERSION: manifest.version,
    BUILD_NUMBER: buildNumber(),
    SITE_HOST: hostOf(site),
    // Older phones open no link directly when one of the hosts can't be asked whether it is the app's.
    SECOND_SITE_HOST: hostOf(secondSite || site),
    APPLE_TEAM: process.env.APPLE_TEAM ?? '',
  });
}

const pushFunctions = `
    func application(_ application: UIApplication, didRegisterForRemoteNotificationsWithDeviceToken deviceToken: Data) {
        NotificationCenter.default.post(name: .capacitorDidRegisterForRemoteNotifications, object: deviceToken)
    }

    func application(_ application: UIApplication, didFailToRegisterForRemoteNotificationsWithError error: Error) {
        NotificationCenter.default.post(name: .capacitorDidFailToRegisterForRemoteNotifications, object: error)
    }

    func application(_ application: UIApplication, didReceiveRemoteNotification userInfo: [AnyHashable: Any], fetchCompletionHandler completionHandler: @escaping (UIBackgroundFetchResult) -> Void) {
        NotificationCenter.default.post(name: Notification.Name("didReceiveRemoteNotification"), object: completionHandler, userInfo: userInfo)
    }
}
`;

const launchingNotice = `
        // The plugins come with the view, and nobody tells them of the notice that started the app.
        window?.rootViewController?.loadViewIfNeeded()
        if let response = connectionOptions.notificationResponse {
            let center = UNUserNotificationCenter.current()
            center.delegate?.userNotificationCenter?(center, didReceive: response, withCompletionHandler: {})
        }
`;

/** What only a text can say. */
function finishProjects() {
  edit('android/app/build.gradle', (text) =>
    text
      .replace('versionCode 1\n', `versionCode ${buildNumber()}\n`)
      .replace('versionName "1.0"', `versionName "${manifest.version}"`)
      .concat("\nif (file('signing.gradle').exists()) apply from: 'signing.gradle'\n"),
  );
  // The least that the bank's window takes.
  edit('android/variables.gradle', (text) => text.replace('minSdkVersion = 24', 'minSdkVersion = 26'));
  // The app is dark on every phone, and so is what shows around it.
  const dark = (name) => `">\n        <item name="${name}">${shell.backgroundColor}</item>`;
  edit('android/app/src/main/res/values/styles.xml', (text) =>
    text
      .replace('DayNight.NoActionBar">', `NoActionBar${dark('android:windowBackground')}`)
      .replace('Theme.SplashScreen">', `Theme.SplashScreen${dark('windowSplashScreenBackground')}`),
  );
  const code = join('android/app/src/main/java', ...shell.appId.split('.'));
  cpSync(join(here, 'java'), join(here, code), { recursive: true });
  edit('ios/App/App/AppDelegate.swift', (text) => text.replace(/\}\s*$/, pushFunctions));
  edit('ios/App/App/SceneDelegate.swift', (text) =>
    text.replace(
      /^import UIKit.*makeKeyAndVisible\(\)\n/s,
      (start) => `import UserNotifications\n${start}${launchingNotice}`,
    ),
  );
  // What the store wants to know of the plugins that don't say it themselves.
  const privacy = 'PrivacyInfo.xcprivacy';
  cpSync(join(here, privacy), join(here, 'ios/App/App', privacy));
  pack(privacy, 'text.xml', 4);
}

/** Icons and start pictures, from the icon of the web app. */
function draw() {
  const folder = join(root, '.cache/phone');
  mkdirSync(folder, { recursive: true });
  const icon = readFileSync(join(root, 'public/icon.svg'), 'utf8');
  writeFileSync(join(folder, 'logo.svg'), icon.replace('<svg ', '<svg width="1024" height="1024" '));
  const colors = ['icon', 'splash'].flatMap((one) => [
    `--${one}BackgroundColor`,
    `--${one}BackgroundColorDark`,
  ]);
  run(
    `capacitor-assets generate --android --ios --assetPath ../.cache/phone ${colors.map((name) => `${name} '${shell.backgroundColor}'`).join(' ')}`,
  );
  // Launchers cut the icon out of its background, and move it: that must reach beyond the cut.
  for (const icon of ['ic_launcher', 'ic_launcher_round'])
    edit(`android/app/src/main/res/mipmap-anydpi-v26/${icon}.xml`, (text) => text.replace('16.7%', '0%'));
}

/** Xcode packs only what its project lists: a file goes wherever the one beside it is, under a number of its own. */
function pack(file, type, number) {
  const known = /^.*capacitor\.config\.json.*\n/gm;
  const listed = (line) =>
    line
      .replaceAll('capacitor.config.json', file)
      .replaceAll('50379B2', `50379B${number}`)
      .replace('text.json', type);
  edit('ios/App/App.xcodeproj/project.pbxproj', (text) => text.replace(known, (line) => line + listed(line)));
}

/** Files of the services, which no repository holds: they lie in `own/` as they shall lie in the projects. */
function addOwnFiles() {
  const own = join(here, 'own');
  if (existsSync(own)) cpSync(own, here, { recursive: true });
  const google = 'GoogleService-Info.plist';
  if (existsSync(join(here, 'ios/App/App', google))) pack(google, 'text.plist.xml', 3);
}

ensurePackages();
const settings = await checkedSettings({ isForPhones: true });
ensurePackages(here);
await buildApp();
makeProjects(settings);
finishProjects();
draw();
addOwnFiles();
console.log(`phone/android and phone/ios/App hold version ${manifest.version}, build ${buildNumber()}.`);
const files = ['android/app/google-services.json', 'ios/App/App/GoogleService-Info.plist'];
const missing = files.filter((file) => !existsSync(join(here, file)));
tellGaps([
  ...gapsIn(settings),
  ...missing.map((file) => `${file}: no notices, and nobody counts which pages are seen`),
]);
