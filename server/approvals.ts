import type { Clock } from './clock';
import type { Settings } from './settings';

const APPROVAL_MS = 5000;

interface PendingRecord {
  /** For example "deposit", "exchange", "renewal", "capitalAccount". */
  kind: string;
  id: string;
  approve(): void;
  reject(reason: string): void;
}

/** Records that wait for the back office. They are approved after a while, or decided by a test. */
export class Approvals {
  private waiting = new Map<string, PendingRecord>();

  constructor(
    private clock: Clock,
    private settings: Settings,
  ) {}

  submit(record: PendingRecord, afterMs = APPROVAL_MS) {
    this.waiting.set(record.id, record);
    if (this.settings.approval !== 'auto') return;
    this.clock.after(afterMs, () => {
      // It may have been decided meanwhile, and submitted again under the same id.
      if (this.waiting.get(record.id) === record) this.decide(record.id, 'approve');
    });
  }

  /** The customer has cancelled the request. */
  withdraw = (id: string) => void this.waiting.delete(id);

  list() {
    return [...this.waiting.values()].map(({ kind, id }) => ({ kind, id }));
  }

  /** False when no such record is pending. */
  decide(id: string, decision: 'approve' | 'reject', reason = '资料不符合要求，请核对后重新提交') {
    const record = this.waiting.get(id);
    if (!record) return false;
    this.waiting.delete(id);
    if (decision === 'approve') record.approve();
    else record.reject(reason);
    return true;
  }
}
