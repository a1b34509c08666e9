import { readFileSync } from 'node:fs';
import { isRecord } from '../src/shared/is-record';
import { type ClientSettings, settings as samples } from '../src/shared/settings';

type Name = keyof ClientSettings;

/** These hold for every installation. */
const COMMON: readonly Name[] = ['facebookShareAddress', 'xShareAddress'];
/** Records whose names the installation chooses. */
const FREE: readonly Name[] = ['adyenHosts', 'scriptIntegrity'];
/** Without their protocol, browsers would look for them in the page's own folder. */
const HOSTS: readonly Name[] = ['apiHosts', 'widgetHosts'];
const CHOICES: Partial<Record<Name, readonly string[]>> = { googlePayEnvironment: ['TEST', 'PRODUCTION'] };

/** What is wrong with a value that stands in the place of such a sample; nothing when it fits. */
function fault(name: string, value: unknown, sample: unknown): string | undefined {
  if (sample === undefined) return `there is no setting "${name}"`;
  if (Array.isArray(sample))
    return Array.isArray(value) && value.every((one) => typeof one === 'string')
      ? undefined
      : `"${name}" is a list of texts`;
  if (!isRecord(sample)) {
    if (typeof value !== typeof sample) return `"${name}" is a ${typeof sample === 'string' ? 'text' : typeof sample}`;
    const isHost = HOSTS.includes(name.split('.')[0] as Name);
    return isHost && value && !/^https?:\/\//.test(value as string) ? `"${name}" begins with https://` : undefined;
  }
  if (!isRecord(value)) return `"${name}" is a record`;
  const isFree = FREE.includes(name as Name);
  return Object.entries(value)
    .map(([part, content]) => fault(`${name}.${part}`, content, isFree ? '' : sample[part]))
    .find(Boolean);
}

/** What is wrong with the settings of an installation, a line for each. */
export const settingsFaults = (given: object): string[] =>
  Object.entries(given).flatMap(([name, value]) => {
    const choices = CHOICES[name as Name];
    const isOther = choices && !choices.includes(value as string);
    return (isOther ? `"${name}" is one of ${choices.join(', ')}` : fault(name, value, samples[name as Name])) ?? [];
  });

const isEmpty = (value: unknown): boolean =>
  isRecord(value) ? Object.values(value).every(isEmpty) : (value as string).length === 0;

/** What a build takes from the sample store, because the installation doesn't say otherwise. */
export const leftToSample = (given: object): string[] =>
  Object.entries(samples)
    .filter(([name, value]) => !(name in given) && !COMMON.includes(name as Name) && !isEmpty(value))
    .map(([name]) => name);

/** A misspelt setting would leave its feature as the sample store has it, and nobody would notice. */
export function checkSettings(file: string): void {
  const given = JSON.parse(readFileSync(file, 'utf8')) as object;
  const faults = settingsFaults(given);
  if (faults.length) {
    console.error(`${file} can't be used:\n  ${faults.join('\n  ')}`);
    process.exit(1);
  }
  const left = leftToSample(given);
  if (left.length) console.log(`Not in ${file}, and therefore as in the sample store:\n  ${left.join(', ')}`);
}
