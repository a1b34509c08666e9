import { execFileSync, spawnSync } from 'node:child_process';
import { accessSync, constants, existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { chromium } from 'playwright';

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome'];

function onPath(names: readonly string[] = NAMES): string | undefined {
  const folders = (process.env['PATH'] ?? '').split(delimiter).filter(Boolean);
  return folders.flatMap((folder) => names.map((name) => join(folder, name))).find(isRunnable);
}

function isRunnable(file: string): boolean {
  try {
    accessSync(file, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}

/** The browser that tests drive: by setting, then on the path, then the test kit's own. */
export function findBrowser(): string | undefined {
  const chosen = process.env['CHROMIUM_PATH'] || onPath();
  if (chosen) return chosen;
  const own = chromium.executablePath();
  return existsSync(own) ? own : undefined;
}

function attempt(command: string, args: string[]): boolean {
  console.log(`> ${command} ${args.join(' ')}`);
  return spawnSync(command, args, { stdio: 'inherit' }).status === 0;
}

function installDebianPackage(): boolean {
  if (process.getuid?.() !== 0 || !existsSync('/usr/bin/apt-get')) return false;
  return attempt('apt-get', ['update', '-qq']) && attempt('apt-get', ['install', '-y', '-qq', 'chromium']);
}

function giveUp(reason: string): never {
  console.error(reason);
  process.exit(1);
}

/** Makes sure that there is a browser to test with, or says exactly how to get one. */
export function provideBrowser(): string {
  const chosen = process.env['CHROMIUM_PATH'];
  if (chosen && !isRunnable(chosen)) giveUp(`CHROMIUM_PATH names no program that can be run: ${chosen}`);
  const missing = () => findBrowser() === undefined;
  if (missing()) {
    console.log('No Chromium found. Installing one for the tests.');
    if (!installDebianPackage()) attempt('npx', ['playwright', 'install', 'chromium']);
  }
  const browser = findBrowser();
  if (!browser) {
    return giveUp(
      'The tests need a Chromium browser, and none could be installed.\n' +
        'Install one (on Debian or Ubuntu: sudo apt-get install chromium), or set CHROMIUM_PATH to its program file.',
    );
  }
  console.log(`Browser: ${browser} (${execFileSync(browser, ['--version'], { encoding: 'utf8' }).trim()})`);
  return browser;
}

/** Tests in WebKit need its driver and a screen that nobody looks at. Debian has both; elsewhere they are left out. */
export const findWebKitDriver = (): boolean => ['WebKitWebDriver', 'Xvfb'].every((name) => onPath([name]));
