/*
 * Checks with which values the first page of an application starts when earlier entries are known.
 * For a capital account, the saved entries return, but both account types are selected and a video
 * may be dropped. For a trade account, entries of the capital application fill the gaps.
 */
import { withKnownValues, withSavedApplication } from './restored';

const BOTH = ['CASH ACCOUNT', 'MARGIN ACCOUNT'];
/**
 * A status with a single refusal, which names a field by its code or a page by its position.
 */
const rejectedFor = (code: string, position: string) => ({ rejectedDetails: [{ code, position }] });

// The kind of identity card gets its default only together with the account types: the first row
// lacks both, the second keeps its own card, and the rows with both types get none.
it.each([
  ['nothing', {}, {}, { accountType: BOTH, idCardType: 'MAINLAND USERS', faceVideoId: null }],
  [
    'one kind of account',
    { accountType: ['CASH ACCOUNT'], idCardType: 'OVERSEAS USERS' },
    {},
    { accountType: BOTH, idCardType: 'OVERSEAS USERS', faceVideoId: null },
  ],
  ['a video', { accountType: BOTH, faceVideoId: 'V' }, {}, { accountType: BOTH, faceVideoId: null }],
  [
    'a video that was not what was refused',
    { accountType: BOTH, faceVideoId: 'V' },
    rejectedFor('address', '联系方式'),
    { accountType: BOTH, faceVideoId: 'V' },
  ],
  [
    'a video that was refused',
    { accountType: BOTH, faceVideoId: 'V' },
    rejectedFor('', '视频验证'),
    { accountType: BOTH, faceVideoId: null },
  ],
])('resumes an application for a capital account with %s', (_, saved, status, data) => {
  expect(withSavedApplication({}, saved, status).data).toEqual(data);
});

it('prefills the form for a trade account, but no signature or consent, and overwrites none of its values', () => {
  // The name is missing here on purpose: the form has no such field, so '王五' must not reach its
  // values. The hidden field is filled like a visible one.
  const kinds = {
    currency: 'select',
    email: 'input',
    bankCode: 'hiddenTag',
    signatureId: 'signature',
    agreed: 'singleCheckbox',
  };
  const attributes = Object.entries(kinds).map(([code, showType]) => ({ code, showType, name: code }));
  const known = { email: 'a@example.com', bankCode: '7' };
  const capitalApplication = { ...known, currency: 'HKD', signatureId: 'S', agreed: true, name: '王五' };
  // An absent value and null both count as missing, while CNY stays although the capital
  // application says HKD.
  for (const missing of [{}, { email: null }])
    expect(withKnownValues({ attributes, data: { currency: 'CNY', ...missing } }, capitalApplication).data).toEqual({
      currency: 'CNY',
      ...known,
    });
});
