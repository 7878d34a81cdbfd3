import { capitalParty, type Directory, type Party } from './directory';

export const DEMO_PASSWORD = 'Demo1234';
export const TRADE_PASSWORD = 'Trade1234';
export const PAY_PASSWORD = '123456';

/** The first customer has everything, the second no capital account yet, the third an application saved half-way. */
export function seedDirectory(directory: Directory) {
  const customers = [
    {
      id: 'U1',
      username: 'user600101',
      name: '陈思远',
      nameEn: 'CHEN SIYUAN',
      phone: '+8613800138000',
      email: 'u1@example.com',
    },
    {
      id: 'U2',
      username: 'user600102',
      name: '林若彤',
      nameEn: 'LIN RUOTONG',
      phone: '+8613800138001',
      email: 'u2@example.com',
    },
    {
      id: 'U3',
      username: 'user600103',
      name: '周明轩',
      nameEn: 'ZHOU MINGXUAN',
      phone: '+8613800138002',
      email: 'u3@example.com',
    },
  ];
  customers.forEach(({ email, ...customer }, index) => {
    const number = index + 1;
    const user = directory.addUser({ ...customer, loginEmail: email, noticeEmail: email, password: DEMO_PASSWORD });
    directory.addParty({ ...capitalParty(user, number), payPassword: number === 1 ? PAY_PASSWORD : undefined });
  });
  for (const number of [1, 2, 3, 4, 5, 6]) directory.addParty(tradeParty(number));
}

/** What each account may do is in `trading/seedAccounts.ts`. The second has no trade password yet. */
const tradeParty = (number: number): Party => ({
  kind: 'trade',
  userId: 'U1',
  partyId: `T${number}`,
  partyCode: `TRS80010${number}`,
  partyName: `trs80010${number}`,
  accountId: `A80010${number}`,
  accountName: `80010${number}-01`,
  password: TRADE_PASSWORD,
  payPassword: number === 2 ? undefined : PAY_PASSWORD,
});
