import { startPlatform } from './app';
import { SAMPLE_ACCOUNTS, type Account } from './accounts/accounts';
import { TEAM_ACCOUNTS } from './accounts/teams';
import { settingsFrom } from './settings';
import { TRADE_CUSTOMERS } from './stores/stores';

const KINDS = { consumer: 'shopper', storeUser: 'bar owner', distributorUser: 'sales representative' } as const;

const isInvited = ({ confirmed_at }: Account): boolean => !confirmed_at;

/** What happens to him when he signs in. */
const peculiarityOf = ({ email, madeAt, confirmed_at, kind, role, merchantIds }: Account): string => {
  if (!email) return ', known by phone only';
  if (madeAt) return `, account made at ${madeAt}`;
  if (!confirmed_at) return ', email address not confirmed';
  if (role === 'admin') return ' and administrator';
  const isSupplied = TRADE_CUSTOMERS.some(({ id }) => merchantIds.includes(id));
  return kind === 'storeUser' && !isSupplied ? ', not linked to the distributor' : '';
};

const settings = settingsFrom(process.env, process.argv.slice(2));

// A half-saved component makes the compiler fail between two requests; whoever is writing it wants to go on.
if (settings.dev) process.on('unhandledRejection', (failure) => console.error(failure));

try {
  if (settings.dev) console.log('Compiling the client from its sources …');
  const { address, merchantAddress } = await startPlatform(settings);
  console.log(`\nThe sample store is open:  ${address}`);
  console.log(`On a merchant's own site:  ${merchantAddress}`);
  console.log(`The phone app:             ${address}/phone/`);
  console.log(`Other sample sites:        ${address}/sites`);
  console.log(`\nAccounts, all with the password "${settings.samplePassword}":`);
  for (const account of [...SAMPLE_ACCOUNTS, ...TEAM_ACCOUNTS.filter(isInvited).slice(0, 1)]) {
    const { email, phone_number, kind } = account;
    console.log(`  ${(email || phone_number).padEnd(28)} ${KINDS[kind]}${peculiarityOf(account)}`);
  }
  console.log('\nStop it with Ctrl+C.');
} catch (failure) {
  const { code, port } = failure as NodeJS.ErrnoException & { port?: number };
  const setting = port === settings.port ? 'PORT' : 'MERCHANT_PORT';
  const command = settings.dev ? 'npm run dev' : 'npm start';
  console.error(
    code === 'EADDRINUSE' ? `Port ${port} is taken. Choose another one: ${setting}=4400 ${command}` : failure,
  );
  // The watcher of the sources would keep a store open that nobody can visit.
  process.exit(1);
}
