import type { CapitalAccountStatusInfo } from '@/services/http/api/accounts';

const CODES = ['faceVideoId', 'identityVerificationMethod'];
const POSITIONS = ['视频验证', '继续开户'];

/**
 * Whether the face video of an earlier application is still valid: only if that was rejected for another reason.
 * Otherwise the customer has to record a new one.
 */
export const earlierVideoCounts = ({ rejectedDetails = [] }: CapitalAccountStatusInfo): boolean =>
  rejectedDetails.length > 0 &&
  !rejectedDetails.some(({ code, position }) => CODES.includes(code) || POSITIONS.includes(position));
