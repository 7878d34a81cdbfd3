/** A password in a login form. */
export interface PasswordEntry {
  password: string;
  /** The login name that it was saved for; empty when the user has typed it. */
  savedFor: string;
}

export const noPassword: PasswordEntry = { password: '', savedFor: '' };

/** A saved password counts only for its own login name: it must not be sent with another one. */
export const passwordFor = (loginName: string, { password, savedFor }: PasswordEntry): string =>
  savedFor === '' || savedFor === loginName ? password : '';
