// `npm start`: installs what is missing, then runs the stand-in back end and the app in the browser.
import { installPackages } from './lib/install.mjs';
import { requireFreePort, waitUntilServed } from './lib/ports.mjs';
import { start, stopAll, stopAllOnExit } from './lib/process.mjs';

/**
 * Number() turns the text of the variable into a number; ?? falls back to 3000 only when PORT is
 * not set at all.
 */
const serverPort = Number(process.env.PORT ?? 3000);
const appPort = Number(process.env.APP_PORT ?? 8081);
const ownBackEnd = process.env.API_BASE_URL === undefined;
const serverUrl = process.env.API_BASE_URL ?? `http://localhost:${serverPort}`;

try {
  stopAllOnExit();
  await installPackages();
  // Asked before anything is started, so that a taken port stops the script while no child is
  // running yet.
  await requireFreePort(appPort, 'the app', 'APP_PORT');
  if (ownBackEnd) {
    await requireFreePort(serverPort, 'the stand-in back end', 'PORT');
    endWith(start('node', ['--import', 'tsx', 'server/main.ts'], { env: { PORT: String(serverPort) } }));
  }
  const appArguments = ['start', '--web', '--port', String(appPort)];
  const appEnvironment = { API_BASE_URL: serverUrl, API_DOC_URL: process.env.API_DOC_URL ?? serverUrl };
  endWith(start('expo', appArguments, { env: appEnvironment }));

  // With another back end the second entry is simply false, which Promise.all takes as already
  // settled.
  await Promise.all([waitUntilServed(`http://localhost:${appPort}`), ownBackEnd && waitUntilServed(serverUrl)]);
  console.log(`
  App        http://localhost:${appPort}
  Back end   ${serverUrl}${ownBackEnd ? ' (stand-in; its demo logins are listed above)' : ''}
  Login      13800138000, password Demo1234

  On an Android phone with the development build installed (npm run android), connected by USB:
    adb reverse tcp:${appPort} tcp:${appPort}
    adb reverse tcp:3000 tcp:${serverPort}
  Ctrl-C ends everything.
`);
} catch (error) {
  console.error(`\n${error.message}\n`);
  // Comes before process.exit, which ends this script at once and would not wait for a child
  // started earlier.
  stopAll();
  process.exit(1);
}

/** When one of the two ends, stop the other as well. */
function endWith(child) {
  child.once('exit', (code) => {
    // Node passes null as the code when a signal ended the child; that counts as 0 here.
    stopAll();
    process.exitCode = code ?? 0;
  });
}
