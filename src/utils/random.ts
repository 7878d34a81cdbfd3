/** A random whole number from min to max, both included. */
export function getRandomInt(min: number, max: number): number {
  const lowest = Math.ceil(min);
  return lowest + Math.floor(Math.random() * (Math.floor(max) - lowest + 1));
}

let idsMade = 0;

/** An id for list keys and log entries. It is predictable, so never use it for security. */
export function generateUUID(): string {
  idsMade = (idsMade + 1) % 65535;
  const time = Date.now().toString(16);
  const fraction = Math.random().toString(16).slice(2, 10);
  return `${time}-${fraction}-${idsMade.toString(16).padStart(4, '0')}`;
}
