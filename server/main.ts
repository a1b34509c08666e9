import { startPlatform } from './app';
import { SAMPLE_ACCOUNTS } from './records/accounts';
import { settingsFrom } from './settings';

const KINDS = { consumer: 'shopper', storeUser: 'bar owner', distributorUser: 'sales representative' } as const;

const settings = settingsFrom(process.env, process.argv.slice(2));

try {
  const { address } = await startPlatform(settings);
  console.log(`\nThe sample store is open:  ${address}`);
  console.log(`Other sample sites:        ${address}/sites`);
  console.log(`\nAccounts, all with the password "${settings.samplePassword}":`);
  for (const { email, kind } of SAMPLE_ACCOUNTS) console.log(`  ${email.padEnd(28)} ${KINDS[kind]}`);
  console.log('\nStop it with Ctrl+C.');
} catch (failure) {
  const isTaken = (failure as NodeJS.ErrnoException).code === 'EADDRINUSE';
  console.error(isTaken ? `Port ${settings.port} is taken. Choose another one: PORT=4400 npm start` : failure);
  process.exitCode = 1;
}
