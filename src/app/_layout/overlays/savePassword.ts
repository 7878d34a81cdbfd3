import type { PasswordSaveAlertConfig } from '@/stores/global';

/** Keeps a login on this phone; resolves to whether its password was kept, which a phone without secure store refuses. */
export type PasswordSaver = (login: NonNullable<PasswordSaveAlertConfig['saveData']>) => Promise<boolean>;

let saver: PasswordSaver = async () => false;

/** The saved logins register here at start-up. */
export const setPasswordSaver = (newSaver: PasswordSaver): void => {
  saver = newSaver;
};

export const savePassword: PasswordSaver = (login) => saver(login);
