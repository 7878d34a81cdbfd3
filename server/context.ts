import { EventEmitter } from 'node:events';
import { Approvals } from './approvals';
import { Channels } from './channels';
import { Clock } from './clock';
import { Directory, type Party, type User } from './directory';
import { createRandom, type Random } from './random';
import { seedDirectory } from './seed';
import { Sessions } from './sessions';
import { defaultSettings, type Settings } from './settings';
import { Traffic } from './traffic';

/** Events between areas. */
interface Events {
  capitalAccountOpened: [user: User];
  /** `data` holds all values of the application form. */
  tradeAccountOpened: [party: Party, data: Record<string, unknown>];
}

/** The whole state of the back end. A reset stops it and creates a new one. */
export interface Context {
  readonly seed: number;
  readonly clock: Clock;
  random(name: string): Random;
  readonly settings: Settings;
  readonly directory: Directory;
  readonly sessions: Sessions;
  readonly channels: Channels;
  readonly approvals: Approvals;
  readonly events: EventEmitter<Events>;
  readonly traffic: Traffic;
  /** Prints a line in the terminal. */
  log(line: string): void;
}

export function createContext(
  seed: number,
  settings: Partial<Settings> = {},
  log: (line: string) => void = () => {},
): Context {
  const clock = new Clock();
  const directory = new Directory();
  seedDirectory(directory);
  const sessions = new Sessions(clock, directory);
  const chosen = { ...defaultSettings, ...settings };
  return {
    seed,
    clock,
    random: (name) => createRandom(seed, name),
    settings: chosen,
    directory,
    sessions,
    channels: new Channels(sessions, directory, log),
    approvals: new Approvals(clock, chosen),
    events: new EventEmitter(),
    traffic: new Traffic(),
    log,
  };
}

/**
 * State of one area: created on first use, and discarded by a reset. `const watchlists = areaState(() => new
 * Map<string, string[]>())`, then `watchlists(context)`.
 */
export function areaState<State>(create: (context: Context) => State): (context: Context) => State {
  const states = new WeakMap<Context, State>();
  return (context) => {
    const known = states.get(context);
    if (known !== undefined) return known;
    const created = create(context);
    states.set(context, created);
    return created;
  };
}
