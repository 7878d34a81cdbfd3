import { randomUUID } from 'node:crypto';
import type { Id } from '@/utils/id';
import { refuse } from './refusal';

/** A party that can log in and own money: a customer's capital account, or one trade account. */
export interface Party {
  kind: 'capital' | 'trade';
  userId: string;
  partyId: string;
  partyCode: string;
  /** The login name of a trade account; the user name of a capital account. */
  partyName: string;
  accountId: string;
  accountName: string;
  /** Login password of a trade account; a capital account logs in with its user's password. */
  password: string;
  /** The 6-digit trade password; absent until it is first set. */
  payPassword?: string;
}

export interface User {
  id: string;
  username: string;
  name: string;
  nameEn: string;
  /** "+86" or "+852" and the number; absent for users who registered by e-mail. */
  phone?: string;
  loginEmail?: string;
  noticeEmail?: string;
  password: string;
  /**
   * The owner has closed the account: its login no longer works, and its phone number and address can be used again.
   */
  closed?: boolean;
}

/** All users and parties, and the ways to find them. */
export class Directory {
  readonly users: User[] = [];
  readonly parties: Party[] = [];

  addUser(user: Omit<User, 'id' | 'username'> & Partial<Pick<User, 'id' | 'username'>>): User {
    const id = user.id ?? randomUUID();
    const added = { ...user, id, username: user.username ?? id };
    this.users.push(added);
    return added;
  }

  /** A new customer has a capital party at once; the capital account itself is opened later. */
  register(contact: Pick<User, 'phone' | 'loginEmail'>, password: string): User {
    const number = this.users.length + 1; // also the next capital party's
    const user = this.addUser({
      ...contact,
      username: `user${600_100 + number}`,
      name: '',
      nameEn: '',
      noticeEmail: contact.loginEmail,
      password,
    });
    this.addParty(capitalParty(user, number));
    return user;
  }

  addParty(party: Party): Party {
    this.parties.push(party);
    return party;
  }

  /** `phone` with its dialling code. */
  userByPhone(phone: string | undefined) {
    return this.users.find((user) => !user.closed && phone !== undefined && user.phone === phone);
  }

  userByEmail(email: string | undefined) {
    const wanted = email?.trim().toLowerCase();
    return this.users.find((user) => !user.closed && !!wanted && user.loginEmail?.toLowerCase() === wanted);
  }

  userOf(party: Party): User {
    return this.users.find((user) => user.id === party.userId) ?? refuse(404, '用户不存在');
  }

  capitalPartyOf(user: User): Party {
    return (
      this.parties.find((party) => party.userId === user.id && party.kind === 'capital') ?? refuse(404, '用户不存在')
    );
  }

  tradePartiesOf(user: User): Party[] {
    return this.parties.filter((party) => party.userId === user.id && party.kind === 'trade');
  }

  /**
   * Finds the user's own party by any of its identifiers (party id, party code, party name, account id). Parties of
   * other users count as not found.
   */
  ownParty(user: User, key: Id | undefined): Party {
    const found = this.parties.find(
      ({ userId, partyId, partyCode, partyName, accountId }) =>
        userId === user.id && [partyId, partyCode, partyName, accountId].some((own) => own === key),
    );
    return found ?? refuse(400, '账户不存在');
  }
}

export const capitalParty = (user: User, number: number): Party => ({
  kind: 'capital',
  userId: user.id,
  partyId: `P${number}`,
  partyCode: `CAP${number}`,
  partyName: user.username,
  accountId: `CAP${number}-CNY`,
  accountName: `资金账户${600_100 + number}`,
  password: '',
});

/** "+86" or "+852", and the number. */
export function splitPhone(phone = ''): { diallingCode: string; number: string } {
  const diallingCode = ['+86', '+852'].find((code) => phone.startsWith(code)) ?? '';
  return { diallingCode, number: phone.slice(diallingCode.length) };
}
