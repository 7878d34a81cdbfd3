import type { FormValues } from '@/services/http/api/applications';
import { entriesOf, fieldOf, isEmpty, isPersonalAct, type PageRecord } from './fieldValues';

/** The server removes a value from the form by leaving it out of the next page's `data`. */
export function createRemovals() {
  /** The codes of all values that were removed. */
  const removed = new Set<string>();
  /** The codes of those that stay, whatever the pages are. */
  const lasting = new Set<string>();
  /** The codes of removed ones that the customer has entered again. */
  const renewed = new Set<string>();

  return {
    /** Call it when the app has set a value without a field, or read it from a picture: the server may not know it. */
    keep: (code: string) => void lasting.add(code),

    /**
     * Call it for each entry. One that is made again stays as long as its field, or a server that never returns it would
     * block the customer.
     */
    onEntry(code: string) {
      lasting.delete(code);
      if (removed.has(code)) renewed.add(code);
    },

    /**
     * The values that `data` removes from those that were sent. Fields on the pages so far have their defaults again. Some
     * services leave out whatever is false, so that stays.
     */
    removedBy(data: FormValues, { sent, pages }: { sent: FormValues; pages: PageRecord[] }): FormValues {
      const acts = pages.flatMap(({ attributes = [] }) => attributes.filter(isPersonalAct)).map(({ code }) => code);
      const isRenewed = (code: string) => renewed.has(code) && pages.some((page) => fieldOf(page, code));
      const stays = (code: string) =>
        Object.hasOwn(data, code) || lasting.has(code) || isRenewed(code) || acts.includes(code);
      const codes = Object.keys(sent).filter((code) => !isEmpty(sent[code]) && sent[code] !== false && !stays(code));
      for (const code of codes) removed.add(code);
      const defaults: FormValues = Object.assign({}, ...pages.map((page) => entriesOf(page, {})));
      return Object.fromEntries(codes.map((code) => [code, defaults[code]]));
    },
  };
}
