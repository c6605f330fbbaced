import { sampleAccounts, samplePassword } from './sample/accounts.ts';
import { startCloud } from './server.ts';
import { homesOf } from './paths/homes.ts';

const cloud = await startCloud({ port: Number(process.env['CLOUD_PORT'] ?? 8101) });

console.log(`Cloud service: http://localhost:${cloud.port}`);
console.log(`Sample accounts, password ${samplePassword}:`);
for (const { user } of sampleAccounts()) {
  const homes = homesOf(cloud.state, user.userId).map(({ homeName }) => homeName);
  console.log(`  ${user.phoneNo}  ${user.language}  ${homes.join(', ') || 'no home yet'}`);
}
