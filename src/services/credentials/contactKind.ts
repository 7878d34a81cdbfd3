/** The two ways to reach a user, to log in and to prove who they are. */
export type ContactKind = 'phone' | 'email';
