import { workControllersInTurn } from './paths/binding/bind-gateways.ts';
import { homesOf } from './paths/homes.ts';
import { samplePassword } from './sample/accounts.ts';
import { spareCodes } from './sample/installations.ts';
import { startCloud } from './server.ts';
import type { Account } from './state.ts';

const port = Number(process.env['CLOUD_PORT'] ?? 8101);
const cloud = await startCloud({ port }).catch((error) => {
  console.error(`The cloud service cannot start on port ${port}: ${error.message}`);
  process.exit(1);
});
// Tests begin with one gateway out of reach; somebody who tries the app should not.
cloud.state.offlineGateways = [];

function about({ user, policyVersion, offerService }: Account): string {
  if (user.delFlg === '1') return 'wanted to delete the account';
  if (!policyVersion) return 'has not agreed to the new terms';
  if (offerService) return 'is offered the after-sales service';
  const homes = homesOf(cloud.state, user.userId).map(({ homeName }) => homeName);
  return homes.join(', ') || 'no home yet';
}

console.log(`Cloud service: http://localhost:${cloud.port}`);
console.log(`Sample accounts, password ${samplePassword}:`);
for (const account of cloud.state.accounts)
  console.log(`  ${account.user.phoneNo}  ${account.user.language}  ${about(account)}`);

console.log('Codes of devices to add:');
console.log(`  ${spareCodes.oneUnit}     installation with one indoor unit`);
console.log(`  ${spareCodes.threeUnits}     installation with three, takes accessories`);
for (const [kind, code] of Object.entries(spareCodes.accessories)) console.log(`  ${code}  ${kind}`);
console.log(`  ${spareCodes.failsOnce}  socket that misses its first synchronisation`);
console.log(`  ${spareCodes.wifiMonitor}              air monitor`);
workControllersInTurn(cloud.state);
