/*
 * Starts the development server on the port from the environment, prints the demo logins, and
 * closes the server on a stop signal. Errors at start reach the catch at the end, which prints the
 * message and exits with 1.
 */
import { createServer } from './app';
import { DEMO_PASSWORD, PAY_PASSWORD } from './seed';

async function main() {
  // Text such as `30a` becomes NaN and fails the integer test below.
  const port = Number(process.env.PORT ?? 3000);
  if (!Number.isInteger(port) || port < 0 || port > 65_535)
    throw new Error(`PORT "${process.env.PORT}" is no port number.`);
  const server = await createServer({ port });
  const address = await server.listen().catch((error: NodeJS.ErrnoException) => {
    if (error.code !== 'EADDRINUSE') throw error;
    throw new Error(
      `Port ${port} is taken. Stop the program that uses it, or choose another: PORT=3100 npx tsx server/main.ts`,
    );
  });

  const { users } = server.context.directory;
  const owner = users[0];
  const accounts = owner ? server.context.directory.tradePartiesOf(owner) : [];
  console.log(`Back end for development: ${address}`);
  console.log(
    `Customers (password ${DEMO_PASSWORD}): ${users.map(({ phone }) => phone?.replace('+86', '')).join(', ')}`,
  );
  console.log('Trade accounts of the first customer:');
  for (const { partyName, password, payPassword } of accounts) {
    console.log(`  ${partyName}  password ${password}  trade password ${payPassword ?? 'not set yet'}`);
  }
  console.log(`Trade password of the capital account: ${PAY_PASSWORD}`);

  const stop = () => {
    server.close().then(
      () => process.exit(0),
      () => process.exit(1),
    );
  };
  // `once` removes the handler after the first signal, so a second one of the same kind ends the
  // process even if closing hangs.
  process.once('SIGINT', stop);
  process.once('SIGTERM', stop);
}

main().catch((error: Error) => {
  console.error(error.message);
  process.exit(1);
});
