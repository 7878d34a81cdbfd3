import type { FormValues } from '@/services/http/api/applications';
import { parseBoolean } from '@/utils/options';
import { entriesOf, fieldOf, filterValues, isEmpty, isPersonalAct, type PageRecord } from './fieldValues';

/** The server removes a value from the form by leaving it out of the next page's `data`. */
export function createRemovals() {
  /** The codes of all values that were removed. */
  const removed = new Set<string>();
  /** The codes of those that stay, whatever the pages are. */
  const lasting = new Set<string>();
  /** The codes of removed ones that the customer has entered again. */
  const renewed = new Set<string>();
  /**
   * The codes for which the server has returned false. Some services leave out whatever is false, so without that a "no"
   * stays. Otherwise the question is a new one.
   */
  const returnedNo = new Set<string>();

  return {
    /** Call it with the values of each response to a step. */
    onResponse(data: FormValues) {
      for (const code of Object.keys(data)) if (parseBoolean(data[code]) === false) returnedNo.add(code);
    },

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

    /** The values that `data` removes from those that were sent. Fields on the pages so far have their defaults again. */
    removedBy(data: FormValues, { sent, pages }: { sent: FormValues; pages: PageRecord[] }): FormValues {
      const acts = pages.flatMap(({ attributes = [] }) => attributes.filter(isPersonalAct)).map(({ code }) => code);
      const isRenewed = (code: string) => renewed.has(code) && pages.some((page) => fieldOf(page, code));
      const stays = (code: string) =>
        Object.hasOwn(data, code) || lasting.has(code) || isRenewed(code) || acts.includes(code);
      const isKeptNo = (code: string) => sent[code] === false && !returnedNo.has(code);
      const codes = Object.keys(sent).filter((code) => !isEmpty(sent[code]) && !isKeptNo(code) && !stays(code));
      for (const code of codes) {
        removed.add(code);
        returnedNo.delete(code);
      }
      const defaults: FormValues = Object.assign({}, ...pages.map((page) => entriesOf(page, {})));
      return Object.fromEntries(codes.map((code) => [code, defaults[code]]));
    },

    /** The defaults that fields of a page have again because its recalculation, `answer`, leaves out their values. */
    resetBy(answer: PageRecord, { sent, page }: { sent: FormValues; page: PageRecord }): FormValues {
      const { data = {} } = answer;
      const stays = (code: string) => {
        const field = fieldOf(answer, code);
        if (!field || sent[code] !== false) return false;
        return !returnedNo.has(code) || (isPersonalAct(field) && field.showType !== 'agreeControl');
      };
      const reset = filterValues(entriesOf(page, {}), (code) => !Object.hasOwn(data, code) && !stays(code));
      for (const code of Object.keys(reset)) returnedNo.delete(code);
      return reset;
    },
  };
}
