/*
 * Starts the cloud service from the command line and tells whoever runs it how to sign in and
 * which devices can be added. The service has to be up first, because the settings below are
 * written into the state that it returns. Accounts and codes are printed last, and left out with
 * `--again`.
 */
import { parseArgs } from 'node:util';
import { workControllersInTurn } from './paths/binding/bind-gateways.ts';
import { homesOf } from './paths/homes.ts';
import { samplePassword } from './sample/accounts.ts';
import { spareCodes } from './sample/installations.ts';
import { startCloud } from './server.ts';
import type { Account } from './state.ts';

const { values: options } = parseArgs({
  options: {
    port: { type: 'string', default: '8101' },
    /** Devices take as long as some do in a house. */
    'slow-devices': { type: 'boolean' },
    /** Every request crosses a phone's network. */
    'phone-network': { type: 'boolean' },
    /** It ran before, and whoever uses it knows its accounts and codes. */
    again: { type: 'boolean' },
  },
});
const cloud = await startCloud({ port: Number(options.port) }).catch((error) => {
  console.error(`The cloud service cannot start on port ${options.port}: ${error.message}`);
  process.exit(1);
});
// Milliseconds, the least and the most. A pair makes `letGatewayWork` queue the work of each
// gateway; a plain number would give every command the same delay. With [1000, 2000] a chance of
// 0.5 comes to 1500 ms.
cloud.state.reactionTime = options['slow-devices'] ? [3_000, 20_000] : [1_000, 2_000];
cloud.state.hasPhoneNetwork = !!options['phone-network'];
cloud.state.seed = Date.now();
// Nobody who tries the reminder waits for a quarter of an hour.
cloud.state.leaveHomePeriod = 20;
workControllersInTurn(cloud.state);

/**
 * The first condition that holds wins, so an account that wanted deletion and is also offered the
 * service shows only the deletion. Homes are listed when nothing else is special about it.
 */
function about({ user, policyVersion, offerService }: Account): string {
  if (user.delFlg === '1') return 'wanted to delete the account';
  if (!policyVersion) return 'has not agreed to the new terms';
  if (offerService) return 'is offered the after-sales service';
  const homes = homesOf(cloud.state, user.userId).map(({ homeName }) => homeName);
  return homes.join(', ') || 'no home yet';
}

function introduce(): void {
  console.log(`Sample accounts, password ${samplePassword}:`);
  for (const account of cloud.state.accounts)
    console.log(`  ${account.user.phoneNo}  ${account.user.language}  ${about(account)}`);

  console.log('Codes of devices to add, each for one home:');
  console.log(`  ${spareCodes.oneUnit}     installation with one indoor unit`);
  console.log(`  ${spareCodes.threeUnits}     installation with three, takes accessories`);
  for (const [kind, code] of Object.entries(spareCodes.accessories)) console.log(`  ${code}  ${kind}`);
  console.log(`  ${spareCodes.failsOnce}  socket that misses its first synchronisation`);
  console.log(`  ${spareCodes.wifiMonitor}              air monitor`);
}

console.log(`Cloud service: http://localhost:${cloud.port}`);
if (!options.again) introduce();
