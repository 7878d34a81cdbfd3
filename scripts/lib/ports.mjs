import { createServer } from 'node:net';

const canListen = (port, host) =>
  new Promise((resolve) => {
    const probe = createServer();
    probe.once('error', () => resolve(false));
    probe.listen({ port, host, exclusive: true }, () => probe.close(() => resolve(true)));
  });

/** Fails with an instruction when a port is taken. `variable` chooses another one. */
export async function requireFreePort(port, purpose, variable) {
  if ((await canListen(port, '127.0.0.1')) && (await canListen(port, undefined))) return;
  throw new Error(
    `Port ${port} (${purpose}) is taken by another program. Stop it, or set the variable ${variable} to another port.`,
  );
}

/** Resolves when the address responds, or after a minute. */
export async function waitUntilServed(url) {
  for (let attempt = 0; attempt < 240; attempt += 1) {
    try {
      await fetch(url);
      return;
    } catch {
      await new Promise((resolve) => setTimeout(resolve, 250));
    }
  }
}
