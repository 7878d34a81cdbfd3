/*
 * Plays both the customer and the server against a real form and its page, on fake timers.
 * openPage collects the requests in sent and drafts, where they stay pending until a test answers
 * them, so a test decides what happens meanwhile. goOn presses the button, answers with the next
 * page and opens that for the same form, with the same two lists. A press needs a pass() and its
 * answers before its promise is awaited, or the test would wait for itself. The draft queue
 * outlives a page and a test, so drafts are answered or outlasted.
 */
import type { CalcForwardStep, FormField, FormMessage, FormValues } from '@/services/http/api/applications';
import type { ApiResult } from '@/services/http/types';
import { type Draft, settleEarlierForm } from './drafts';
import { appointment } from './fields/appointmentSlots';
import { filterValues, type PageRecord } from './fieldValues';
import { createForm, type Form, type FormStart } from './form';
import type { FormFlow } from './formFlow';
import { createFormPage } from './formPage';
import type { SaveOutcome } from './saveOutcome';

/**
 * The name equals the code, so an expected message such as “请选择employed” can be read off the test.
 * The type select makes the field an entry of the customer's: if the app changes it, they have to
 * check it.
 */
const field = (code: string, more: Partial<FormField> = {}): FormField => ({
  code,
  name: code,
  showType: 'select',
  ...more,
});
/**
 * Spread into a field to have the server asked after a change. The request goes out after 300 ms,
 * or at once when a button is pressed, which is why some tests pass 300 and others don't.
 */
const recalculating = { doGenerate: true };
/**
 * Despite its name, nextPageName names the page itself: form.ts puts it into a draft as pageName.
 * Likewise the 4 in nextPageNum comes back as currentPageNum when the step is sent.
 */
const page = (attributes: FormField[], data: FormValues = {}, messages: FormMessage[] = []): PageRecord => ({
  nextPageName: '联系方式',
  nextPageNum: 4,
  attributes,
  data,
  dynamicAttributes: messages,
});
const nextPage: PageRecord = { ...page([field('later')], { later: 'from the server' }), nextPageName: '签署' };
const error = (code: string): FormMessage => ({ code, level: 'ERROR', message: `${code}有误` });
const warning = (code: string): FormMessage => ({ code, level: 'WARNING', message: `${code}请注意` });
/**
 * Even 0 ms is useful: it lets pending promise callbacks run. Without it after a press, a test
 * would look at sent and drafts before the page has got that far.
 */
const pass = (milliseconds = 0) => jest.advanceTimersByTimeAsync(milliseconds);

/** Opens the first page of a form. The test answers the requests in `sent` and `drafts`. */
function openPage(record: PageRecord, flow: Partial<FormFlow> = {}, start: Partial<FormStart> = {}) {
  // Holds steps and recalculations together in the order of their sending, so sent[0] is the
  // form's first request and at(-1) the latest.
  const sent: (CalcForwardStep & { answer: (data: PageRecord | null) => Promise<void> })[] = [];
  const drafts: (Draft & { answer: (success: boolean) => Promise<void> })[] = [];
  const form = createForm({
    flow: {
      step: (step) =>
        new Promise((resolve) => {
          // Null stands for a failed request. A second answer to the same request does nothing,
          // since a promise settles once.
          const answer = (record: PageRecord | null) => {
            // the next page comes with all values that were sent, except those that the test sets to undefined
            const known = step.requiredValid === 'FORMAL' ? step.data : {};
            // A recalculation gets just the values that the test gives, so what a test doesn't
            // repeat there counts as left out by the server.
            const all: FormValues = { ...known, ...record?.data };
            // The keys have to go, not only their values: a key with undefined would still be part
            // of the response. This is how a test lets the server leave something out, as with {
            // ratio: undefined }.
            const data = record && { ...record, data: filterValues(all, (code) => all[code] !== undefined) };
            resolve({ error: !data, success: Boolean(data), data });
            return pass();
          };
          sent.push({ ...step, answer });
        }),
      recalculation: ({ code, values }) => ({
        currentPageName: '联系方式',
        onlyCalc: true,
        lastCode: code,
        data: values,
      }),
      checksLastPage: true,
      save: async () => 'accepted',
      // Stays pending until the test answers, like a step. Many tests that aren't about drafts set
      // saveDraft to undefined, or next() would wait for this one.
      saveDraft: (draft) =>
        new Promise<ApiResult>((resolve) => {
          const answer = (success: boolean) => {
            resolve({ error: !success, success, data: null });
            return pass();
          };
          drafts.push({ ...draft, answer });
        }),
      storePicture: async () => undefined,
      ...flow,
    },
    page: record,
    number: 3,
    ...start,
  });
  return { ...openPresent(form), sent, drafts };
}

/** Opens the form's present page. */
function openPresent(form: Form) {
  // confirm agrees by default, so a warning stops a test only where that refuses it with
  // mockResolvedValueOnce(false).
  const screen = {
    isInFront: () => true,
    tell: jest.fn(),
    confirm: jest.fn(async () => true),
    tellFailure: jest.fn(),
    tellNotSent: jest.fn(),
    tellPictureLost: jest.fn(),
  };
  const { store, ...page } = createFormPage(form, screen);
  /** The values of the page's own fields. */
  const values = () =>
    filterValues(
      form.values(),
      (code) => store.getState().record.attributes?.some((one) => one.code === code) ?? false,
    );
  const state = () => {
    const { errors, ...rest } = store.getState();
    // An error is stored with the entry for which it was made, and counts as shown while that
    // entry still stands. A changed field therefore loses its message here without anything being
    // deleted from the store.
    const shown = Object.entries(errors).filter(([code, { entry }]) => entry === form.values()[code]);
    const messages = Object.fromEntries(shown.map(([code, { message }]) => [code, message]));
    return { ...rest, errors: messages, values: values() };
  };
  // open() returns the function that closes the page, so the page is open as soon as this returns,
  // and a test ends it with close().
  return { ...page, form, screen, values, state, close: page.open() };
}

/** Presses the button for the next page, and opens that when the server has sent it with the form's values. */
async function goOn(from: ReturnType<typeof openPage>, next: PageRecord, changedByServer: FormValues = {}) {
  // Not awaited, because this promise waits for the answer that is given below.
  void from.next();
  await pass();
  const step = from.sent.at(-1);
  await step?.answer({ ...next, data: { ...step.data, ...changedByServer } });
  // If the page has stayed, because an entry has to be checked for instance, the form's present
  // page is still the old one, and that is opened a second time. The lists are handed on because
  // the requests of the following pages land in them too.
  return { ...openPresent(from.form), sent: from.sent, drafts: from.drafts };
}

beforeEach(async () => {
  jest.useFakeTimers();
  // What is kept of the last form outlives a test. Settling it can take 3 seconds when a request
  // gets no answer, so the clock is moved that far. Awaiting it here instead could hang, since
  // only pass() moves the clock.
  void settleEarlierForm();
  await pass(3000);
});

it('recalculates for each changed field, and keeps values that change during the request', async () => {
  const record = page(
    [field('job', recalculating), field('income', recalculating), field('city'), field('rate'), field('old')],
    { rate: '1', old: 'x' },
  );
  const { change, sent, values } = openPage(record);
  change('job', 'OWNER');
  change('income', 'HIGH');
  await pass(300);
  // One request goes out for two changes. It names job, the first of them, but carries both
  // values; income gets a request of its own after the answer.
  expect(sent).toMatchObject([{ lastCode: 'job', data: { job: 'OWNER', income: 'HIGH' } }]);
  change('city', '深圳');
  // The request was sent before 深圳 was entered, so 广州 is older than the entry and newsIn drops it.
  // rate hasn't changed since the request, so its 2 is taken and is already part of the second
  // request.
  await sent[0]?.answer({ ...record, data: { job: 'OWNER', income: 'HIGH', city: '广州', rate: '2' } });
  expect(sent[1]).toMatchObject({ lastCode: 'income', data: { city: '深圳', rate: '2' } });
  // "old" isn't in the response, so it has its initial value again
  expect(values()).toEqual({ job: 'OWNER', income: 'HIGH', city: '深圳', rate: '2', old: undefined });

  change('income', 'LOW'); // the pending request has the previous value
  await sent[1]?.answer({ ...record, data: { income: 'HIGH', rate: '3' } });
  // newsIn alone would take the 3 for rate, which nobody has changed. It stays 2 because the whole
  // answer was calculated for the income HIGH, and that is LOW by now. The third request asks for
  // LOW.
  expect(values()).toMatchObject({ income: 'LOW', rate: '2' });
  await pass(300);
  expect(sent).toHaveLength(3);
});

it('waits for the recalculation before the next page, and stays if that adds a field', async () => {
  const fields = [
    field('job', recalculating),
    field('name', { showType: 'input', additionalInfo: { trimType: 'all' } }),
  ];
  const { change, next, sent, drafts, state, form } = openPage(page(fields));
  change('job', 'OWNER');
  // The press doesn't wait out the 300 ms: the recalculation is sent at once, and a step could
  // follow only after its answer.
  let moved = next();
  await pass();
  const company = field('company', { defaultValue: '未填' });
  await sent[0]?.answer(page([...fields, company], { job: 'OWNER' }));
  expect(await moved).toBeUndefined();
  expect(sent).toHaveLength(1);
  // The default 未填 has filled company, yet the customer hasn't seen the field, so the page stays
  // and points at it.
  expect(state()).toMatchObject({ values: { company: '未填' }, pointedAt: { code: 'company' } });

  change('name', ' 王 五');
  change('job', 'RETIRED');
  moved = next();
  await pass();
  await sent[1]?.answer(null); // a failed recalculation doesn't block the next page
  expect(sent[2]).toMatchObject({ requiredValid: 'FORMAL', currentPageNum: 4, data: { name: '王五', job: 'RETIRED' } });
  await sent[2]?.answer(nextPage);
  // The press waits for the draft too. Without this answer it would go on after 3 seconds, but the
  // clock stands still here, and the next line would hang.
  await drafts[0]?.answer(true);
  expect(await moved).toMatchObject({ nextPageName: '签署' });
  expect(form.values()).toMatchObject({ name: '王五', later: 'from the server' });
});

it('sends nothing of a field without a code', async () => {
  const box = { code: null, showType: 'nextRadio', name: '确认' } as never;
  const { change, next, sent, state, drafts } = openPage(page([field('job'), box]));
  // Uses whatever code the page has given the box in place of null. Neither the draft nor the step
  // may contain that key, which toEqual below would notice.
  change(state().record.attributes?.[1]?.code ?? '', true);
  change('job', 'OWNER');
  await pass(1200);
  void next();
  await pass();
  expect([drafts[0]?.values, sent[0]?.data]).toEqual([{ job: 'OWNER' }, { job: 'OWNER' }]);
  await drafts[0]?.answer(true);
});

it('opens the next page even if the recalculation removes a field', async () => {
  const { change, next, sent } = openPage(page([field('job', recalculating), field('company')]));
  change('job', 'RETIRED');
  void next();
  await pass();
  // Unlike a field that is added, one that disappears leaves the customer nothing to look at, so
  // the same press goes on to the step.
  await sent[0]?.answer(page([field('job', recalculating)], { job: 'RETIRED' }));
  expect(sent[1]).toMatchObject({ requiredValid: 'FORMAL' });
});

it('clears an old SMS token when the page opens, but keeps a new one during a recalculation', async () => {
  const record = page([field('code', { showType: 'smsVerification' }), field('job', recalculating)], { code: 'old' });
  const { change, sent, values } = openPage(record);
  expect(values().code).toBe('');
  change('code', 'new');
  change('job', 'OWNER');
  await pass(300);
  // The old token is written first, since the value hasn't changed since the request. show() then
  // puts back what the customer entered: the code is in entered, and seen still holds "new", as
  // changes by the app don't touch that.
  await sent[0]?.answer({ ...record, data: { job: 'OWNER', code: 'old' } });
  expect(values()).toEqual({ job: 'OWNER', code: 'new' });
});

it('requires names in Latin letters, and loads the pinyin dictionary again after a failure', async () => {
  let isOffline = true;
  // doMock isn't hoisted, so the factory can read isOffline at the moment the dictionary is
  // loaded. It throws for the first press. A later press succeeds only if the import is tried
  // again and the failure isn't kept.
  jest.doMock('pinyin-pro', () => {
    if (isOffline) throw new Error('The script did not load');
    return { pinyin: () => 'wang wu' };
  });
  const { change, next, sent, state } = openPage(page([field('englishName', { showType: 'englishInput' })]));
  change('englishName', '王五');
  expect(await next()).toBeUndefined();
  expect(state()).toMatchObject({
    errors: { englishName: '网络异常，未能转换为拼音，请重试' },
    pointedAt: { code: 'englishName' },
  });
  isOffline = false;
  change('englishName', '张䶮'); // the dictionary may only guess how the second character is read
  expect(await next()).toBeUndefined();
  expect(state().errors).toEqual({ englishName: '“䶮”请用英文字母填写' });
  change('englishName', '王五');
  void next();
  await pass();
  expect(sent).toMatchObject([{ data: { englishName: 'WANGWU' } }]);
});

it('treats null as a missing value, in pages and in messages', async () => {
  // The types allow undefined but the server can send null, hence the cast. Default values in a
  // destructuring apply to undefined alone, so a null gets past them and has to be handled on its
  // own.
  const gap = null as unknown as undefined;
  const fields = [
    field('name', { showType: 'input', additionalInfo: gap }),
    field('tag', { showType: 'tagPicker', allowableValueMap: gap }),
  ];
  const record = { ...page(fields, { tag: 'x' }), dynamicAttributes: gap };
  const { change, next, sent, drafts } = openPage(record);
  change('name', '王五');
  const moved = next();
  await pass();
  await sent[0]?.answer({ ...nextPage, dynamicAttributes: gap });
  await drafts[0]?.answer(true);
  expect(await moved).toMatchObject({ nextPageName: '签署' });
});

it('takes the default in place of null, except for what the customer or a recalculation has emptied', async () => {
  const ratio = field('ratio', { ...recalculating, defaultValue: '3' });
  const fields = [
    field('market', recalculating),
    ratio,
    field('currency', { readonly: true, defaultValue: 'CNY' }),
    field('hidden', { showType: 'hiddenTag', defaultValue: 'H' }),
    field('employer', { showType: 'input', defaultValue: '贸易行' }),
    field('video', { defaultValue: 'V0' }),
    field('job', { defaultValue: '' }),
  ];
  const nulls = Object.fromEntries(fields.map(({ code }) => [code, null]));
  const start = openPage(page(fields, nulls), { saveDraft: undefined }, { saved: { video: 'V1', job: null } });
  const defaults = { ratio: '3', currency: 'CNY', hidden: 'H', employer: '贸易行' };
  // video stays null although it has a default: the saved V1 shows that the customer had chosen
  // one, so null means emptied, and V0 would choose in their place. The default of job is an empty
  // text, which fills nothing.
  expect(start.values()).toEqual({ ...nulls, ...defaults });

  start.change('employer', null);
  start.change('market', 'HK');
  await pass(300);
  // ratio goes from 3 to null, which write() records in emptied, so its default doesn't come back.
  // currency and hidden aren't the customer's to enter, so newsIn gives them their defaults again.
  await start.sent[0]?.answer(page(fields, { ...nulls, market: 'HK' }));
  // Showing the page once more must not take the emptied entries for ones that nobody has filled
  // in.
  start.comeBack();
  expect(start.values()).toEqual({ ...nulls, ...defaults, market: 'HK', ratio: null, employer: '' });

  await start.next(); // they have to see first that the video is gone
  await goOn(start, nextPage, nulls);
  expect(start.form.values()).toMatchObject({ market: null, currency: 'CNY', hidden: 'H' });
});

it('leaves a choice empty that is no longer offered, also if there is a default', async () => {
  const offering = (...ratios: string[]) => [
    field('market', recalculating),
    field('ratio', { defaultValue: '2', allowableValueMap: Object.fromEntries(ratios.map((ratio) => [ratio, ratio])) }),
  ];
  const start = openPage(page(offering('2', '4'), { ratio: '4' }), { saveDraft: undefined });
  start.change('market', 'HK');
  await pass(300);
  // The answer still has 4, which the new options lack. It becomes null and not 2, or the default
  // would pass for the customer's choice. write() notes the loss in emptied, so the entry stays
  // empty when comeBack shows the page again.
  await start.sent[0]?.answer(page(offering('2'), { market: 'HK', ratio: '4' }));
  start.comeBack();
  expect(start.values()).toEqual({ market: 'HK', ratio: null });
});

it('asks the customer to confirm warnings, and keeps the entries after an error', async () => {
  const { change, next, sent, drafts, screen, state } = openPage(page([field('job'), field('mail')]));
  change('job', 'OWNER');
  let moved = next();
  await pass();
  // mail is on the page, so its error appears at the field. tax isn't, so its error goes into a
  // dialog.
  const messages = [error('mail'), error('tax'), warning('job')];
  // From a step with errors the page takes the fields, here the new company, but not the values:
  // job stays OWNER and doesn't become x.
  await sent[0]?.answer(page([field('job'), field('mail'), field('company')], { job: 'x' }, messages));
  expect(await moved).toBeUndefined();
  expect(screen.tell).toHaveBeenCalledWith(['tax有误']);
  expect(state()).toMatchObject({ errors: { mail: 'mail有误' }, pointedAt: { code: 'mail' } });
  expect(state().values.job).toBe('OWNER');
  expect(state().record.attributes).toHaveLength(3);

  screen.confirm.mockResolvedValueOnce(false);
  moved = next();
  await pass();
  await sent[1]?.answer({ ...nextPage, dynamicAttributes: [warning('job')] });
  expect(await moved).toBeUndefined();
  expect(screen.confirm).toHaveBeenCalledWith(['job请注意']);
  expect(state().errors).toEqual({});

  moved = next();
  await pass();
  // After a confirmed warning the step is sent again, and the answer may warn again. The dialog
  // returns only for a warning that is new in this press: job asks, job with mail asks because of
  // mail, and mail alone passes, having been confirmed.
  await sent[2]?.answer({ ...nextPage, dynamicAttributes: [warning('job')] });
  await sent[3]?.answer({ ...nextPage, dynamicAttributes: [warning('job'), warning('mail')] });
  expect(screen.confirm).toHaveBeenLastCalledWith(['job请注意', 'mail请注意']);
  await sent[4]?.answer({ ...nextPage, dynamicAttributes: [warning('mail')] });
  await drafts[0]?.answer(true);
  expect(await moved).toMatchObject({ nextPageName: '签署' });
});

it('asks only once about a warning with a moving figure', async () => {
  const { next, sent, drafts, screen } = openPage(page([field('margin')]));
  const moved = next();
  await pass();
  // The texts differ only in their figure, so the confirmation of the first covers the second. The
  // step is sent again after it, which is why there are two answers.
  for (const [index, message] of ['约1,000.5元', '约999元'].entries()) {
    await sent[index]?.answer({ ...nextPage, dynamicAttributes: [{ ...warning('margin'), message }] });
  }
  await drafts[0]?.answer(true);
  expect(await moved).toMatchObject({ nextPageName: '签署' });
  expect(screen.confirm.mock.calls).toEqual([[['约1,000.5元']]]);
});

it('sends one draft at a time, queues only the newest, and delays the next page by 3 seconds at most', async () => {
  const { change, next, sent, drafts } = openPage(page([field('job')]));
  // The first change sends a draft, which stays unanswered. EMPLOYED and STUDENT only wait in the
  // queue, where a newer change replaces them, so after OWNER the server gets RETIRED alone.
  for (const job of ['OWNER', 'EMPLOYED', 'STUDENT']) {
    change('job', job);
    await pass(1200);
  }
  change('job', 'RETIRED');
  const moved = next();
  await pass();
  await sent[0]?.answer(nextPage);
  // The step has succeeded by now, and only the drafts hold up the page. After 3 seconds it goes
  // on without them; they are still sent afterwards, one after the other.
  await pass(3000);
  expect(await moved).toMatchObject({ nextPageName: '签署' });
  await drafts[0]?.answer(true);
  await drafts[1]?.answer(true);
  expect(drafts.map(({ values }) => values.job)).toEqual(['OWNER', 'RETIRED']);
});

it('shows that nothing was submitted if the customer closes the form during the final check', async () => {
  const save = jest.fn();
  const { change, submit, sent, drafts, screen, close } = openPage(page([field('job')]), { save });
  // Opening a form saves a first draft after 800 ms. It stays pending here, so the second one is
  // queued behind it and the submission has to wait.
  await pass(800);
  change('job', 'OWNER');
  await pass(1200); // a second draft is queued
  const accepted = submit();
  await pass();
  await sent[0]?.answer(page([field('job')]));
  // The check has passed, but the form isn't sent before the drafts are done. Closing in this
  // interval gives the submission up. The customer is told at once, and not a second time when the
  // drafts have ended.
  expect(screen.tellNotSent).not.toHaveBeenCalled();
  close();
  expect(screen.tellNotSent).toHaveBeenCalledTimes(1);
  await drafts[0]?.answer(true);
  expect(drafts[1]).toMatchObject({ values: { job: 'OWNER' } }); // saved when the page closes
  await drafts[1]?.answer(true);
  expect(await accepted).toBe(false);
  expect([save.mock.calls.length, screen.tellNotSent.mock.calls.length]).toEqual([0, 1]);
});

it.each(['next', 'previous', 'submit'] as const)(
  'saves a draft of the last changes after "%s" has failed',
  async (step) => {
    // With checksLastPage false, submit sends no step, so what fails there is save, with its list
    // of errors, and the answer to sent[0] below is skipped. For next and previous, that answer of
    // null is the failure.
    const refusing = { checksLastPage: false, save: async () => [error('job')] };
    const { sent, drafts, ...form } = openPage(page([field('job')]), refusing);
    form.change('job', 'OWNER');
    void form[step]();
    await pass();
    await sent[0]?.answer(null);
    await pass(1200);
    expect(drafts).toMatchObject([{ values: { job: 'OWNER' } }]);
    await drafts[0]?.answer(true);
  },
);

it.each<[Partial<ApiResult<PageRecord>>, string[]]>([
  [{ isEmpty: true }, ['next failed', 'accepted']],
  [{}, ['next failed', 'submission failed']],
])('a check answered with %j has no objections to the last page, but no next one either', async (answer, outcomes) => {
  // Answers at once, so nothing stays pending. A success without data is a failure unless isEmpty
  // says that the server had nothing to send. That is enough for the final check, but it gives
  // next() no page to open.
  const step = async () => ({ error: false, success: true, data: null, ...answer });
  const { next, submit, screen } = openPage(page([field('job')]), { step });
  // Gives false when no failure was told, so a page that stays silently wouldn't match the
  // expected text.
  const failed = (what: string) => screen.tellFailure.mock.calls.length > 0 && `${what} failed`;
  const told = [(await next()) ?? failed('next')];
  // The calls so far belong to next(). Without this, a submission that fails silently would pass
  // for one that was told.
  screen.tellFailure.mockClear();
  told.push((await submit()) ? 'accepted' : failed('submission'));
  expect(told).toEqual(outcomes);
});

it.each<[SaveOutcome[], number]>([
  [['refused'], 1],
  [['unknown'], 0], // a draft would revoke a submission that was accepted
  [['unknown', 'refused'], 0], // the refusal may just say that it was accepted
  [['unknown', [error('job')]], 1],
])('after submissions with the outcomes %j, the number of drafts saved is %d', async (outcomes, count) => {
  const ends: ((end: SaveOutcome) => void)[] = [];
  const save = () => new Promise<SaveOutcome>((resolve) => void ends.push(resolve));
  const { change, submit, drafts, close } = openPage(page([field('job')]), { checksLastPage: false, save });
  change('job', 'OWNER');
  for (const outcome of outcomes) {
    const accepted = submit();
    await pass();
    change('job', 'RETIRED'); // like a widget that reports late
    await pass(5000);
    // No draft goes out while the submission is under way, though 5 seconds have passed since the
    // change: it could reach the server after the form.
    expect(drafts).toHaveLength(0);
    ends.at(-1)?.(outcome);
    expect(await accepted).toBe(false);
  }
  close();
  await pass(5000);
  // After a plain refusal, drafts are possible again, and closing saves RETIRED. After an unknown
  // outcome they stay off, and a later plain refusal doesn't alter that. A list of errors does,
  // because it shows that the form was turned down for its content.
  expect(drafts.map(({ values }) => values.job)).toEqual(Array(count).fill('RETIRED'));
  await drafts[0]?.answer(true);
});

it('saves a draft of the last changes when the page is closed, even during a step', async () => {
  const { change, next, drafts, close } = openPage(page([field('job')]));
  change('job', 'OWNER');
  void next();
  await pass();
  // The step is still unanswered, and no time passes after this: closing sends the draft without
  // the usual delay.
  close();
  await pass();
  expect(drafts).toMatchObject([{ values: { job: 'OWNER' } }]);
  await drafts[0]?.answer(true);
});

it('saves the last draft again when the page is closed after a failure, unless the next page has saved a newer one', async () => {
  const { change, drafts, close, form } = openPage(page([field('job')]));
  change('job', 'OWNER');
  await pass(1200);
  await drafts[0]?.answer(false);
  // The draft of page 3 has failed when page 4 opens. That of page 4 fails too and is sent again
  // when the page closes. Closing page 3 afterwards adds nothing, since a newer draft has been
  // saved: hence 3, 4, 4.
  form.show({ record: page([field('income')]), number: 4 });
  const following = openPresent(form);
  await pass(800);
  await drafts[1]?.answer(false);
  following.close();
  close();
  await pass();
  await drafts[2]?.answer(true);
  expect(drafts.map(({ pageNumber }) => pageNumber)).toEqual([3, 4, 4]);
});

it('saves a draft of the last changes when the previous page replaces this one', async () => {
  const { change, previous, sent, drafts, close } = openPage(page([field('job')]));
  change('job', 'OWNER');
  const moved = previous();
  // There is no pass() before this, so the test relies on previous() sending its request at once.
  await sent[0]?.answer(page([field('name')]));
  expect(await moved).toBeDefined();
  // The change was never saved, as the page was replaced before its draft was due. Closing the old
  // page has to make up for that.
  close();
  await pass();
  expect(drafts).toMatchObject([{ values: { job: 'OWNER' } }]);
  await drafts[0]?.answer(true);
});

it('saves another draft before the next page if the last one failed or lacks changes', async () => {
  const { change, next, sent, drafts, comeBack } = openPage(page([field('job')]));
  // Doesn't await moved, which may still be waiting for a draft that the test answers later. count
  // is the number of drafts sent by then, and comeBack brings the page back for the next press.
  const goOn = async () => {
    const moved = next();
    await pass();
    await sent.at(-1)?.answer(nextPage);
    comeBack();
    return { moved, count: drafts.length };
  };
  await pass(800);
  await drafts[0]?.answer(true);
  // The draft that was saved on opening has all entries, so going on sends no other.
  expect((await goOn()).count).toBe(1);

  change('job', 'OWNER');
  await pass(1200);
  expect(drafts[1]).toMatchObject({ values: { job: 'OWNER' }, pageName: '联系方式', pageNumber: 3, lastCode: 'job' });
  await drafts[1]?.answer(false);
  // The second draft has failed, so the press sends the same values again as the third.
  expect((await goOn()).count).toBe(3);
  // The third draft is already on its way and lacks RETIRED. Its success therefore isn't enough,
  // and the next press sends a fourth.
  change('job', 'RETIRED');
  await drafts[2]?.answer(true);
  expect((await goOn()).count).toBe(4);
  expect(drafts[3]?.values).toMatchObject({ job: 'RETIRED' });
  await drafts[3]?.answer(true); // the drafts of all pages share one queue, which waits for this one
});

describe('when the form is closed and opened again at once', () => {
  // Returns the mock and not the promise of settleEarlierForm, so that a test can see whether that
  // has resolved without waiting for it.
  const reopen = async () => {
    const opened = jest.fn();
    void settleEarlierForm().then(opened);
    await pass();
    return opened;
  };

  it('waits for the last draft', async () => {
    const { change, drafts, close } = openPage(page([field('job')]));
    change('job', 'OWNER');
    await pass(1200);
    change('job', 'RETIRED');
    close();
    // OWNER is on its way, and RETIRED is queued by closing. Opening has to wait for both, or the
    // form would start from the older entry. It then gets undefined, as nothing is left unsaved.
    const opened = await reopen();
    await drafts[0]?.answer(true);
    expect(opened).not.toHaveBeenCalled();
    await drafts[1]?.answer(true);
    expect(opened).toHaveBeenCalledWith(undefined);
  });

  it.each(['slow', 'refused'])('continues with the last draft if its request is %s', async (request) => {
    const { change, drafts, close } = openPage(page([field('job')]));
    change('job', 'OWNER');
    close();
    const opened = await reopen();
    // After a refusal the entries are handed over at once, without an answer after 3 seconds. In
    // both cases the new form continues with them instead of what the server has.
    if (request === 'refused') await drafts[0]?.answer(false);
    else await pass(3000);
    const [[unsaved]] = opened.mock.calls;
    expect(unsaved).toMatchObject({ values: { job: 'OWNER' }, pageName: '联系方式', pageNumber: 3 });

    const again = openPage(page([field('job')], unsaved.values));
    again.close();
    await pass();
    // The slow request still occupies the queue, so the draft of the reopened form is sent only
    // when that has ended. Sent side by side, the older one could arrive last.
    if (request === 'slow') await drafts[0]?.answer(true);
    expect(again.drafts).toMatchObject([{ values: { job: 'OWNER' } }]);
    await again.drafts[0]?.answer(true);
  });

  it.each(['refused', 'unknown'] as const)('waits for the submission, and continues if it is %s', async (outcome) => {
    const ends: ((end: typeof outcome) => void)[] = [];
    const save = () => new Promise<typeof outcome>((resolve) => void ends.push(resolve));
    const { change, submit, drafts, close } = openPage(page([field('job')]), { checksLastPage: false, save });
    change('job', 'OWNER');
    void submit();
    await pass();
    close();
    const opened = await reopen();
    // Far longer than the 3 seconds for a draft: a submission is waited for to its end, since its
    // outcome decides whether there is anything to continue with.
    await pass(10_000);
    expect(opened).not.toHaveBeenCalled();
    ends[0]?.(outcome);
    await pass(5000);
    expect(opened).toHaveBeenCalledWith(expect.objectContaining({ values: { job: 'OWNER' } }));
    expect(drafts).toHaveLength(0); // the reopened form saves its own
  });
});

it('sends no draft from any page after a submission without an answer, but keeps the entries', async () => {
  const submitted = openPage(page([field('job')]), { checksLastPage: false, save: async () => 'unknown' });
  await submitted.submit();
  // Another page of the same form, as after going back. The drafts belong to the form, so this
  // page sends none either. Its entry is still kept, and settleEarlierForm hands it to the next
  // form.
  const earlier = openPresent(submitted.form);
  earlier.change('job', 'RETIRED');
  await pass(5000);
  submitted.close();
  earlier.close();
  expect(submitted.drafts).toHaveLength(0);
  expect(await settleEarlierForm()).toMatchObject({ values: { job: 'RETIRED' } });
});

it('takes over recalculated terms if the margin has changed, and shows errors otherwise', async () => {
  const fields = [field('ratio', recalculating), field('marginAmount')];
  const { change, sent, state } = openPage(page(fields, { ratio: '4', marginAmount: '100' }));
  const recalculated = async (marginAmount: string) => {
    // ratio is already 2 in the second round. The change still has to send a request, as at(-1)
    // would otherwise be the one answered before.
    change('ratio', '2');
    await pass(300);
    await sent.at(-1)?.answer(page(fields, { ratio: '3', marginAmount }, [error('marginAmount')]));
    return state();
  };
  // 100.00 is the same margin as 100, so the terms in the answer are left aside, ratio stays as
  // entered, and the error is shown. With 200 below, the new terms replace the entries, and the
  // error no longer applies.
  expect(await recalculated('100.00')).toMatchObject({
    values: { ratio: '2' },
    errors: { marginAmount: 'marginAmount有误' },
  });
  expect(state().pointedAt).toBeUndefined(); // doesn't scroll while the customer is editing
  expect(await recalculated('200')).toMatchObject({ values: { ratio: '3', marginAmount: '200' }, errors: {} });
});

it('shows the warnings of a recalculation until the next one, beside the messages that are there', async () => {
  const fields = [field('job', recalculating), field('mail'), field('limit', { readonly: true })];
  const { change, next, sent, state, screen } = openPage(page(fields));
  void next();
  await pass();
  await sent[0]?.answer(page(fields, {}, [error('mail')]));
  change('job', 'STUDENT');
  await pass(300);
  const warnings = ['job', 'limit', 'tax'].map(warning);
  // job and limit are on the page and get their warnings there, while tax goes into a dialog. The
  // error of mail comes from the step before and stays beside them.
  await sent[1]?.answer(page(fields, { job: 'STUDENT', limit: '100' }, warnings));
  expect(state()).toMatchObject({
    values: { limit: '100' },
    errors: { mail: 'mail有误', job: 'job请注意', limit: 'limit请注意' },
  });
  expect(screen.tell.mock.calls).toEqual([[['tax请注意']]]);

  change('job', 'OWNER');
  await pass(300);
  // limit has the same value as before, so its warning goes because of the new recalculation, not
  // because its entry has changed. mail still has its error, which came from a step.
  await sent[2]?.answer(page(fields, { job: 'OWNER', limit: '100' }));
  expect(state().errors).toEqual({ mail: 'mail有误' });
});

it('sends the id of an uploaded picture, never its path on the phone', async () => {
  const file = { uri: 'file:///phone/front.jpg', name: 'front.jpg' };
  const ends: ((id?: string) => void)[] = [];
  const storePicture = () => new Promise<string | undefined>((resolve) => void ends.push(resolve));
  const readPicture = async (_: unknown, { code }: { code: string }) =>
    code === 'front' ? { name: '王五' } : undefined;
  const fields = [field('front'), field('both', { showType: 'idCards' }), field('name')];
  const { takePicture, next, sent, values, state } = openPage(page(fields, { front: 'earlier' }), {
    storePicture,
    readPicture,
  });

  takePicture('front', file);
  takePicture('both', file, 1);
  void next();
  await pass();
  // The text on the picture is known before the picture is stored. Until then front keeps its
  // earlier id, and the press waits for both uploads.
  expect(values()).toMatchObject({ name: '王五', front: 'earlier' });
  expect(sent).toHaveLength(0);
  // A failed upload leaves the earlier id in place. The other picture is side 1 of a field with
  // two, so its id goes to index 1, and the side without a picture is an empty text.
  ends[0]?.(undefined);
  ends[1]?.('stored');
  await pass();
  expect(sent).toHaveLength(0); // the customer hasn't checked the name yet
  expect(state().errors).toEqual({ name: '此项已自动更新，请核对后再次点击下方按钮' });
  void next();
  await pass();
  expect(sent[0]?.data).toMatchObject({ front: 'earlier', both: ['', 'stored'], name: '王五' });
  expect(JSON.stringify(sent)).not.toContain('phone');
});

it('stays if the app changes an entry while the form is being sent', async () => {
  const save = jest.fn();
  const { change, next, submit, sent, state } = openPage(page([field('job'), field('account')]), {
    save,
    saveDraft: undefined,
  });
  for (const step of [next, submit]) {
    const moved = step();
    await pass();
    // The number of requests makes the value differ in each round, as the same account twice would
    // be no change. It changes after the request, so the server has checked a form that the page
    // no longer shows.
    change('account', `new account ${sent.length}`);
    await sent.at(-1)?.answer(nextPage);
    // A page that stays gives undefined from next() and false from submit().
    expect(await moved).toBeFalsy();
    expect(state().errors).toEqual({ account: '此项已自动更新，请核对后再次点击下方按钮' });
  }
  expect(save).not.toHaveBeenCalled();
});

it('stays if a recalculation for the last entry replaces an entry, but not if it only calculates or reformats', async () => {
  const amount = { ...recalculating, showType: 'numberInputWithSuffix' };
  const fields = [
    field('market', recalculating),
    field('ratio', recalculating),
    field('power', { readonly: true }),
    field('margin', amount),
    field('name', { ...recalculating, showType: 'input' }),
    field('agreed', { showType: 'singleCheckbox' }),
  ];
  const { change, next, sent, state } = openPage(page(fields, { ratio: '4', power: '400', margin: '100' }));
  // Makes the entries and presses at once; the server answers the recalculation with the values it
  // was sent and the calculated ones. If no request follows, the page has stayed, and the result
  // is the field it points at. Otherwise it is the kind of the following request.
  const press = async (entry: FormValues, calculated: FormValues) => {
    for (const [code, value] of Object.entries(entry)) change(code, value);
    void next();
    await pass();
    const asked = sent.at(-1);
    await asked?.answer(page(fields, { ...asked.data, ...calculated }));
    return sent.at(-1) === asked ? state().pointedAt?.code : sent.at(-1)?.requiredValid;
  };
  // ratio was 4 and is now 2, so the customer has to look at it. power is read-only and may change
  // without that.
  expect(await press({ market: 'HK' }, { ratio: '2', power: '200' })).toBe('ratio');
  // The server may also replace the very entry for which it was asked, here 3 by 2. That has to be
  // checked as well.
  expect(await press({ ratio: '3' }, { ratio: '2' })).toBe('ratio');
  expect(await press({ margin: '605000' }, { margin: '610000' })).toBe('margin');
  expect(await press({ name: 'wang' }, { name: 'WANG' })).toBe('FORMAL');
  // Fails the step that the last press has sent, so that the page is free for another press.
  await sent.at(-1)?.answer(null);
  // 600000 and 600000.00 are the same amount, power is only calculated, and a box that goes from
  // no value to false is as unticked as before. None of this needs a second look.
  expect(await press({ margin: '600000' }, { margin: '600000.00', power: '300', agreed: false })).toBe('FORMAL');
});

it('sends only an option that is still offered, and waits for the list', async () => {
  const { takeOptions, next, sent, state, values } = openPage(page([field('account')], { account: 'closed' }));
  const lists: ((options?: string[]) => void)[] = [];
  const press = async (options?: string[]) => {
    // The list is still loading at the press, so nothing may be sent before it is there. Resolving
    // it with undefined stands for a list that failed to load.
    takeOptions('account', new Promise((resolve) => void lists.push(resolve)));
    void next();
    await pass();
    expect(sent).toHaveLength(0);
    lists.at(-1)?.(options);
    await pass();
    return state().errors.account;
  };
  expect(await press()).toBe('选项加载失败，请重试');
  // closed is no longer offered, so the first option takes its place. As that replaces an entry,
  // the customer has to check it before it is sent.
  expect(await press(['open', 'other'])).toBe('此项已自动更新，请核对后再次点击下方按钮');
  expect(values().account).toBe('open');
  // An empty list is followed at once by a full one. open stays, as the last list has it, even
  // though it no longer comes first.
  for (const options of [[], ['other', 'open']]) takeOptions('account', Promise.resolve(options));
  await pass();
  expect(values().account).toBe('open');
  await press(); // the list is known by now
  expect(sent[0]?.data).toMatchObject({ account: 'open' });

  const empty = openPage(page([field('account')]));
  // There was no account before, so the first option replaces nothing of the customer's and is
  // sent at the first press.
  empty.takeOptions('account', Promise.resolve(['open']));
  void empty.next();
  await pass();
  expect(empty.sent[0]?.data).toMatchObject({ account: 'open' });
});

it.each<[string, FormValues, boolean]>([
  ['another currency', { currency: 'USD' }, false],
  ['the same amount in another format', { margin: '100.00' }, true],
  ['another face video', { video: 'V2' }, true],
])('after going back, a signature is kept only for the same terms: %s', async (_, changed, isKept) => {
  const terms = [
    field('currency'),
    field('margin', { showType: 'numberInputWithSuffix' }),
    field('video', { showType: 'faceVerify' }),
  ];
  const acts = [
    field('agreed', { showType: 'singleCheckbox' }),
    field('heard', { showType: 'audio' }),
    field('signature', { showType: 'signature' }),
  ];
  const signingPage = { ...page(acts), nextPageName: '签署' };
  const given = { agreed: true, heard: '已完整播放', signature: 'S' };
  // This signature comes with the data of the page and wasn't given in this form, so it is dropped
  // when the signing page opens, with a message. That is the one call of tell in the rows where
  // the new signature is kept.
  const first = page(terms, { currency: 'CNY', margin: '100', video: 'V1', signature: 'from an earlier day' });
  const start = openPage(first, { saveDraft: undefined });

  const signing = await goOn(start, signingPage);
  expect(signing.values()).toMatchObject({ signature: null });
  for (const [code, value] of Object.entries(given)) signing.change(code, value);
  signing.close();
  for (const [code, value] of Object.entries(changed)) start.change(code, value);
  const again = await goOn(start, signingPage);
  // Another currency voids the ticked box and the signature, but not heard, which depends on the
  // recording. The face video isn't one of the terms, and 100.00 is still 100.
  expect(again.values()).toEqual(isKept ? given : { ...given, agreed: null, signature: null });
  expect(start.screen.tell).toHaveBeenCalledTimes(isKept ? 1 : 2);

  again.close();
  // Going through again under the same terms alters nothing: what was kept stays, and what was
  // dropped isn't brought back.
  expect((await goOn(start, signingPage)).values()).toEqual(again.values());
});

it('asks on each page only for what was given for other terms, also when the server changes them', async () => {
  const recording = (fileName: string) => field('heard', { showType: 'audio', allowableValueMap: { fileName } });
  const signing = {
    ...page([field('signature', { showType: 'signature' }), field('contact', recalculating)]),
    nextPageName: '签署',
  };
  const start = openPage(page([field('currency')], { currency: 'CNY' }), { saveDraft: undefined });
  // Goes from the terms to the recording. before is what that page shows on arrival, so null there
  // means that the customer has to listen again.
  const listen = async (currency: string, fileName = 'terms.mp3') => {
    start.change('currency', currency);
    const heard = await goOn(start, { ...page([recording(fileName)]), nextPageName: '风险揭示' });
    const before = heard.values().heard;
    heard.change('heard', '已完整播放');
    return { heard, before };
  };

  const { heard } = await listen('CNY');
  const signed = await goOn(heard, signing);
  signed.change('signature', 'S');
  signed.close();
  heard.close();
  // The currency is new but the file is the same, so it needn't be heard again. Another file name
  // does ask for it. Once that is heard, going back to CNY doesn't ask again.
  const inDollars = await listen('USD');
  expect(inDollars.before).toBe('已完整播放');
  inDollars.heard.close();
  const other = await listen('USD', 'new terms.mp3');
  expect(other.before).toBeNull();
  other.heard.close();
  const again = await listen('CNY', 'new terms.mp3');
  expect(again.before).toBe('已完整播放');
  const last = await goOn(again.heard, signing);
  // The signature given for CNY was out of force while the currency was USD, and comes back with
  // the terms for which it was given.
  expect(last.values().signature).toBe('S');

  last.change('contact', 'phone');
  await pass(300);
  // The recalculation changes currency, which is on an earlier page. This voids the signature, and
  // the dialog has to name the field, since it isn't in view here.
  await last.sent.at(-1)?.answer({ ...signing, data: { ...last.sent.at(-1)?.data, currency: 'HKD' } });
  expect(last.values().signature).toBeNull();
  expect(last.screen.tell.mock.calls).toEqual([[[expect.any(String), '“currency”已自动更新，请返回核对']]]);
  last.change('signature', 'S2');
  // The answer to a signed page can't change what was signed: takeOver skips the fields of the
  // present and the earlier pages. So USD is ignored, and contact stays though it is left out.
  const end = await goOn(last, { ...page([]), nextPageName: '验证' }, { currency: 'USD', contact: undefined });
  expect(end.form.values()).toMatchObject({ currency: 'HKD', contact: 'phone', signature: 'S2' });
});

it('shows the picture taken last, even when the one before it is stored later', async () => {
  const ends: ((id: string) => void)[] = [];
  const storePicture = () => new Promise<string>((resolve) => void ends.push(resolve));
  const { takePicture, sent, values } = openPage(page([field('front', recalculating)]), { storePicture });
  takePicture('front', { uri: 'blurred', name: '1.jpg' });
  await pass();
  takePicture('front', { uri: 'sharp', name: '2.jpg' });
  await pass();
  // The second picture is stored first. When the first one follows, it has been replaced, so its
  // id is dropped, and the one recalculation is for sharp.
  ends[1]?.('sharp');
  await pass();
  ends[0]?.('blurred');
  await pass();
  expect(values()).toMatchObject({ front: 'sharp' });
  await pass(300);
  expect(sent).toMatchObject([{ lastCode: 'front', data: { front: 'sharp' } }]);
});

it('keeps a picture that is stored on the way back, and says if one is lost', async () => {
  const ends: ((id: string) => void)[] = [];
  const flow = { storePicture: () => new Promise<string>((resolve) => void ends.push(resolve)), saveDraft: undefined };
  const { takePicture, previous, sent, close, screen, form } = openPage(page([field('front'), field('back')]), flow);
  takePicture('front', { uri: 'front', name: '1.jpg' });
  takePicture('back', { uri: 'back', name: '2.jpg' });
  void previous();
  await pass();
  // Going back doesn't wait for uploads. front is stored while the request is under way, and the
  // form keeps it. back is still unfinished when the page closes, so the customer is told that it
  // is lost.
  ends[0]?.('F');
  await pass();
  await sent[0]?.answer(page([field('name')], { name: '王五' }));
  close();
  expect(form.values()).toMatchObject({ name: '王五', front: 'F' });
  expect(screen.tellPictureLost).toHaveBeenCalledTimes(1);
});

it('ignores a response after the page was closed', async () => {
  const { change, sent, drafts, close, values } = openPage(page([field('job', recalculating)]));
  change('job', 'OWNER');
  await pass(300);
  close();
  // Neither the value nor the fields are taken over. values() reads the fields of the page's
  // record, so job would be absent if other had replaced it.
  await sent[0]?.answer(page([field('other')], { job: 'x' }));
  expect(values()).toEqual({ job: 'OWNER' });
  await drafts[0]?.answer(true);
});

it('submits the form after a confirmed warning, and stays on the page if the server refuses it', async () => {
  const save = jest.fn(async (): Promise<FormMessage[]> => [warning('job'), error('name')]);
  const { submit, sent, drafts, screen, state } = openPage(page([field('job'), field('name')]), { save });
  await pass(800);
  const accepted = submit();
  await pass();
  // The mock confirms the warning. Unlike next(), submit() doesn't repeat the check after that, so
  // this one answer is enough.
  await sent[0]?.answer(page([field('job'), field('name')], {}, [warning('job')]));
  expect(save).not.toHaveBeenCalled(); // waits for the pending draft, which must not arrive after the form
  await drafts[0]?.answer(true);
  expect(await accepted).toBe(false);
  expect(save).toHaveBeenCalledTimes(1);
  // Of the refusal, the warning is told in a dialog, while the error appears at its field.
  expect(screen.tell).toHaveBeenCalledWith(['job请注意']);
  expect(state().errors).toEqual({ name: 'name有误' });
});

describe('what the customer has entered', () => {
  const CHECK = '此项已自动更新，请核对后再次点击下方按钮';
  // sure is the box that confirms the whole page. change() in form.ts unticks it when the app
  // alters another entry on the page.
  const identity = page(
    ['name', 'idCardNumber'].map((code) => field(code)).concat(field('sure', { showType: 'nextRadio' })),
  );
  const contact = { ...page([field('address', { showType: 'textarea' })]), nextPageName: '联系方式与银行账户' };
  const photographing = (...answers: FormValues[]) => ({
    saveDraft: undefined,
    storePicture: async () => 'picture',
    // Each picture takes the next of the answers. Once they are used up, undefined means that
    // nothing was recognized.
    readPicture: async () => answers.shift(),
  });
  const photograph = ({ takePicture }: ReturnType<typeof openPage>) => {
    // passportId isn't a field of these pages, so the stored id doesn't show up in what values()
    // returns.
    takePicture('passportId', { uri: 'passport', name: '1.jpg' });
    return pass();
  };

  it('is theirs on other pages than that of a picture, which changes its own page with a note', async () => {
    const flow = photographing(
      { name: '王五', address: '证件地址' },
      { name: '王伍', address: '新证件地址' },
      { name: '王武', address: '最新证件地址' },
    );
    const start = openPage(identity, flow);
    await photograph(start);
    start.change('sure', true);
    // The second picture turns 王五 into 王伍, which unticks sure. address isn't on this page, but
    // nobody has entered it, so pictures may fill and replace it without a note.
    await photograph(start);
    expect(start.values()).toMatchObject({ name: '王伍', sure: false });
    start.change('sure', true);
    expect(await start.next()).toBeUndefined();
    expect([start.sent.length, start.state().errors]).toEqual([0, { name: CHECK }]);
    // The message has shown the customer the new name, so this second press goes on.
    const second = await goOn(start, contact);
    expect(second.values()).toEqual({ address: '新证件地址' });
    void second.next();
    await pass();
    expect(second.state().errors).toEqual({}); // they have never had another one before them

    second.change('address', '家');
    second.close();
    start.comeBack();
    // address is the customer's own by now, so the third picture leaves 家 alone. name becomes 王武,
    // and entering that same value counts as having checked it: one press is enough.
    await photograph(start);
    start.change('sure', true);
    start.change('name', '王武'); // as on the picture
    expect((await goOn(start, contact)).values()).toEqual({ address: '家' });
  });

  it('counts as theirs too when it comes from a rejected application', async () => {
    // Through saved, both E1 and 家 count as entered, though nothing was typed since the opening.
    // The picture replaces E1, which is on its own page, with a note, and leaves 家, which is on
    // another.
    const saved = { name: '王五', idCardNumber: 'E1', address: '家', currentPageNum: 5 };
    const start = openPage({ ...identity, data: saved }, photographing({ idCardNumber: 'E2', address: '证件地址' }), {
      saved,
    });
    await photograph(start);
    start.change('sure', true);
    expect(await start.next()).toBeUndefined();
    expect(start.state().errors).toEqual({ idCardNumber: CHECK });
    expect((await goOn(start, contact)).values()).toEqual({ address: '家' });
  });

  it('about a document belongs to the kind of customer for whom it was entered', async () => {
    const mainland = {
      idCardType: 'MAINLAND USERS',
      idCardBackId: 'back',
      idCardNumber: '3101',
      name: '王五',
      bankCode: '9',
    };
    const documentPage = page([field('idCardType'), field('idCardNumber')], mainland);
    const start = openPage(documentPage, photographing({ idCardNumber: 'R1' }));
    const { change, form } = start;
    // documentsFor sets the document values of the former kind aside and writes null over them:
    // here idCardBackId and idCardNumber. name and bankCode don't count as such and stay.
    change('idCardType', 'HONG KONG USERS');
    expect(form.values()).toEqual({
      ...mainland,
      idCardType: 'HONG KONG USERS',
      idCardBackId: null,
      idCardNumber: null,
    });
    await photograph(start);
    void start.next();
    await pass();
    expect(start.sent[0]?.data).toMatchObject({ idCardNumber: 'R1' }); // nothing stood there before
    // The values set aside come back, and R1 is set aside in turn until the kind changes again.
    change('idCardType', 'MAINLAND USERS');
    expect(form.values()).toMatchObject(mainland);
    change('idCardType', 'HONG KONG USERS');
    expect(form.values().idCardNumber).toBe('R1');
  });

  it('and can no longer be chosen is empty, and sent only after the customer has seen that', async () => {
    // 10:20 in China, so the appointment that starts at 10:15 has passed by 5 minutes.
    jest.setSystemTime(new Date('2026-05-07T10:20:00+08:00'));
    const visit = field('onSiteVerificationStartDate', { name: '预约时间', showType: 'intradayTimePeriod' });
    const options = { allowableValueMap: { 2: '2倍' } };
    const fields = [
      field('ratio', { name: '杠杆', ...options }),
      visit,
      field('funds', { showType: 'checkbox', ...options }),
    ];
    const saved = { ratio: '4', funds: ['4', '2'], ...appointment('2026-05-07 10:15:00', '2026-05-07 11:00:00') };
    const { next, sent, state, values } = openPage(page(fields, saved), {}, { saved });
    // 4 is no longer offered. The single choice becomes null, while funds keeps its 2. So the
    // first press asks to choose ratio again, but only to check funds.
    expect(values()).toEqual({ ratio: null, onSiteVerificationStartDate: null, funds: ['2'] });
    expect(await next()).toBeUndefined();
    expect(state().errors).toEqual({
      ratio: '请选择杠杆',
      onSiteVerificationStartDate: '请选择预约时间',
      funds: CHECK,
    });
    void next();
    await pass();
    // startTime and endTime have no field on this page. They are empty because
    // withoutPassedAppointment clears both pairs of names together.
    expect(sent[0]?.data).toMatchObject({ ratio: null, startTime: null, endTime: null });
  });

  it.each([
    ['2026-12-29T09:30:00', '2026-12-29 09:30:00'],
    ['2026-12-29T01:30:00.000Z', '2026-12-29 09:30:00'],
    ['待定', '待定'],
  ])('and is the appointment "%s" is sent as "%s", at the first press', async (known, chosen) => {
    jest.setSystemTime(new Date('2026-05-07T10:20:00+08:00'));
    const saved = appointment(known, known);
    const visit = field('onSiteVerificationStartDate', { showType: 'intradayTimePeriod' });
    // createForm converts the saved times as well, so the new format is no change from what the
    // customer knows, and one press is enough. 01:30 in UTC is 09:30 in China; 待定 is no time and
    // stays.
    const { next, sent } = openPage(page([visit], saved), { saveDraft: undefined }, { saved });
    const moved = next();
    await pass();
    expect(sent[0]?.data).toEqual(appointment(chosen, chosen));
    await sent[0]?.answer({ ...nextPage, data: saved });
    expect(await moved).toMatchObject({ nextPageName: '签署' });
  });

  it('may be reformatted by the server; another value has to be confirmed once', async () => {
    const fields = [field('phone', { showType: 'input' }), field('ratio')];
    const start = openPage(page(fields, { ratio: '4' }), { saveDraft: undefined });
    start.change('phone', '13800138000');
    const moved = start.next();
    await pass();
    // The spaces are just another format of the phone number. ratio goes from 4 to 2, so the page
    // stays, and takeOverNext notes ratio in rewritten. If the next answer changes it again, that
    // no longer blocks.
    await start.sent[0]?.answer({ ...contact, data: { phone: '138 0013 8000', ratio: '2' } });
    expect(await moved).toBeUndefined();
    expect(start.state().errors).toEqual({ ratio: CHECK });

    // a server that rewrites it at each step doesn't block them, but they are told
    const second = await goOn(start, contact, { ratio: '1' });
    expect(second.state().record.nextPageName).toBe(contact.nextPageName);
    expect(start.screen.tell.mock.calls).toEqual([[['“ratio”已自动更新，请返回核对']]]);
    second.close();
    // Entering ratio takes it out of rewritten, so the next change by the server has to be
    // confirmed anew.
    start.change('ratio', '3');
    await goOn(start, contact, { ratio: '1' });
    expect(start.state().errors).toEqual({ ratio: CHECK });
    // both are in front of them, so no dialog tells them to go back
    await goOn(start, contact, { ratio: '2', phone: '139' });
    expect(start.state().errors).toEqual({ phone: CHECK, ratio: CHECK });
    expect(start.screen.tell).toHaveBeenCalledTimes(1);
  });

  it('is named in a dialog when the server changes it on an earlier page, before they sign that unseen', async () => {
    const start = openPage(page([field('currency'), field('ratio')], { currency: 'CNY' }), { saveDraft: undefined });
    start.change('ratio', '4');
    const second = await goOn(start, contact);
    second.change('address', '家');
    // Both fields are on the page before, so a mark on this one would show nothing, and the dialog
    // names them. currency gets another value, and ratio is left out, which counts as a change
    // too.
    await goOn(
      second,
      { ...page([field('signature', { showType: 'signature' })]), nextPageName: '签署' },
      { currency: 'HKD', ratio: undefined },
    );
    expect(second.screen.tell.mock.calls).toEqual([[['“currency”、“ratio”已自动更新，请返回核对']]]);
  });

  it('is not submitted when a recalculation during the press changes it on an earlier page', async () => {
    const save = jest.fn(async () => 'accepted' as const);
    const flow = { save, saveDraft: undefined, checksLastPage: false };
    const start = openPage(page([field('currency')], { currency: 'CNY' }), flow);
    const last = await goOn(start, { ...page([field('job', recalculating)]), nextPageName: '职业' });
    last.change('job', 'OWNER');
    const accepted = last.submit();
    await pass();
    // The press has waited for this answer, which changes an entry on the page before. unseenOn
    // names it and marks it as seen, so the second submit() goes through.
    await last.sent.at(-1)?.answer(page([field('job', recalculating)], { job: 'OWNER', currency: 'HKD' }));
    expect([await accepted, save.mock.calls.length]).toEqual([false, 0]);
    expect(last.screen.tell.mock.calls).toEqual([[['“currency”已自动更新，请返回核对']]]);
    expect(await last.submit()).toBe(true);
  });

  it('is removed when the server leaves it out, but not what only the app knows, nor what they enter again', async () => {
    const fields = [
      field('company', { showType: 'input' }),
      field('ratio', { defaultValue: '2' }),
      field('name'),
      field('heard', { showType: 'audio' }),
    ];
    const start = openPage(page(fields, { old: 'x' }), photographing({ name: '王五' }));
    await photograph(start);
    // The third argument brings a value that has no field of its own. It stays when the server
    // leaves it out, unlike company itself.
    start.change('company', '贸易行', { companyCode: '7' });
    start.change('ratio', '4');
    start.change('heard', '已完整播放');
    const leftOut = Object.fromEntries(
      ['company', 'companyCode', 'ratio', 'name', 'heard', 'old'].map((code) => [code, undefined]),
    );
    // company and ratio were entered, so their loss has to be checked; ratio falls back to its
    // default. name was read from a picture and heard is known to the app, so both stay. old came
    // from the server and goes without a word.
    await goOn(start, contact, leftOut);
    expect(start.state().errors).toEqual({ company: CHECK, ratio: CHECK });
    const kept = { name: '王五', heard: '已完整播放', companyCode: '7' };
    expect(start.form.values()).toMatchObject({ ...kept, company: '', ratio: '2', old: undefined });

    // The customer insists on company after it was removed. If it could be removed by the next
    // answer too, they would never get on.
    start.change('company', '贸易行');
    const second = await goOn(start, contact, leftOut);
    expect(second.form.values()).toMatchObject({ ...kept, company: '贸易行', ratio: '2' });
  });

  it('stays when it is "no" and the server leaves that out, but not when the server sends null', async () => {
    const fields = ['resident', 'employed'].map((code) => field(code, { ...recalculating, defaultValue: 'true' }));
    const start = openPage(page(fields), { saveDraft: undefined });
    start.change('resident', false);
    start.change('employed', false);
    await pass(300);
    // The second request is sent only after the first answer. The loop still reaches it, as
    // iterating over an array includes what is added meanwhile.
    for (const answer of start.sent) await answer.answer(page(fields));
    expect(start.values()).toEqual({ resident: false, employed: false });
    // The server may leave out whatever is false, so resident stays, and its default true doesn't
    // replace it. The explicit null for employed does empty it, and the customer has to choose
    // again.
    await goOn(start, contact, { resident: undefined, employed: null });
    expect(start.values()).toEqual({ resident: false, employed: null });
    expect(start.state().errors).toEqual({ employed: '请选择employed' });
  });

  it('is removed when it is "no" and left out where the server has returned one, or with its field', async () => {
    const [resident, employed, partner] = [field('resident', recalculating), field('employed'), field('partner')];
    const start = openPage(page([resident, employed, partner], { name: '王五' }), { saveDraft: undefined });
    for (const code of ['resident', 'employed', 'partner']) start.change(code, false);
    await pass(300);
    // resident comes back as false, so the server is known to return it. employed is left out,
    // which says nothing yet. partner goes because its field is gone.
    await start.sent[0]?.answer(page([resident, employed], { resident: false }));
    expect(start.form.values()).toMatchObject({ resident: false, employed: false, partner: undefined });

    const leftOut = { resident: undefined, employed: undefined };
    // Once returned, resident is removed when it is left out. employed has not come back so far,
    // so its absence still means nothing.
    await goOn(start, contact, leftOut);
    expect(start.values()).toEqual({ resident: undefined, employed: false });
    // A new entry starts over: this false hasn't been returned, so two answers without it don't
    // remove it.
    start.change('resident', false);
    await pass(300);
    await start.sent.at(-1)?.answer(page([resident, employed], { later: 'x' }));
    expect((await goOn(start, contact, leftOut)).form.values()).toMatchObject({ resident: false, employed: false });
  });

  it('is removed again when it is "no" and the question changes once more, but no box is ticked by that', async () => {
    const fields = [
      field('country', recalculating),
      field('owner', { showType: 'agreeControl' }),
      field('agreed', { showType: 'singleCheckbox', defaultValue: 'true' }),
    ];
    const start = openPage(page(fields), { saveDraft: undefined });
    const move = async (country: string, answer: FormValues) => {
      start.change('country', country);
      await pass(300);
      await start.sent.at(-1)?.answer(page(fields, { country, ...answer }));
    };
    for (const country of ['A', 'B']) {
      start.change('owner', false);
      start.change('agreed', false);
      // The server returns both as false and leaves them out for the next country. That removes
      // owner, in the second round too, since the new entry was returned as well. agreed has to
      // stay false: without a value, its default would tick the box.
      await move(country, { owner: false, agreed: false });
      await move(`${country}2`, {});
      expect(start.values()).toEqual({ country: `${country}2`, owner: undefined, agreed: false });
    }
  });

  it('stays "no" when a draft is continued and the server leaves that out', () => {
    const saved = { resident: false, employed: false, name: '王五' };
    // Of the saved values just the false ones go into the store, so name isn't there. The data of
    // the page is spread after them, which is why the null for employed wins.
    const { form } = openPage(page([], { employed: null }), {}, { saved });
    expect(form.values()).toEqual({ resident: false, employed: null });
  });

  it('is removed with its page, also when they have entered it again', async () => {
    const choice = page([field('job')]);
    const detail = { ...page([field('employer', { showType: 'input' })]), nextPageName: '工作单位' };
    const goBack = async ({ previous, sent, drafts, form }: ReturnType<typeof openPage>) => {
      void previous();
      await pass();
      await sent.at(-1)?.answer(choice);
      return { ...openPresent(form), sent, drafts };
    };
    let start = openPage(choice, { saveDraft: undefined });
    start.change('job', 'OWNER');
    // After going back, the page with employer is no longer one of the form's pages, so leaving
    // the value out removes it. Entering it again in the second round doesn't protect it from
    // that.
    for (const employer of ['贸易行', '海运行']) {
      const second = await goOn(start, detail);
      second.change('employer', employer);
      const other = await goOn(await goBack(second), contact, { employer: undefined });
      expect(other.form.values().employer).toBeUndefined();
      start = await goBack(other);
    }
  });

  it('stays when a response has no values', async () => {
    const record = page([field('job', recalculating), field('company')]);
    const { change, next, form } = openPage(record, {
      saveDraft: undefined,
      // Replaces the step of openPage, whose answers to a next page repeat what was sent. Here
      // both kinds of request succeed with no values, which must not be read as removing
      // everything.
      step: async ({ onlyCalc }) => ({
        error: false,
        success: true,
        data: { ...(onlyCalc ? record : nextPage), data: {} },
      }),
    });
    change('company', '贸易行');
    change('job', 'OWNER');
    expect(await next()).toBeDefined();
    expect(form.values()).toMatchObject({ company: '贸易行', job: 'OWNER' });
  });

  it('about an appointment that has passed is told on a page that no longer asks for it', async () => {
    jest.setSystemTime(new Date('2026-05-07T10:20:00+08:00'));
    const saved = appointment('2026-05-07 10:15:00', '2026-05-07 11:00:00');
    const flow = { save: jest.fn(), checksLastPage: false, saveDraft: undefined };
    const signing = page([field('signature', { showType: 'signature' })], saved);
    // Opened as page 3 with no pages before it, so the appointment may have been chosen on one
    // that the form doesn't know. That is when isPastAppointment has the customer told.
    const { comeBack, screen } = openPage(signing, flow, { saved });
    comeBack(); // also when the page opens
    // The message isn't repeated: the first call has emptied untold, and the passed times are null
    // by now.
    comeBack();
    expect(screen.tell.mock.calls).toEqual([[['您预约的时间已过，请在预约页面重新选择']]]);

    const first = openPage(page([field('name')], saved), flow, { saved, number: 1 }); // it will be asked for later
    first.comeBack();
    expect(first.screen.tell).not.toHaveBeenCalled();

    const later = appointment('2026-05-07 10:30:00', '2026-05-07 11:00:00');
    const open = openPage({ ...signing, data: later }, flow, { saved: later });
    open.change('signature', 'S');
    // It is 10:35 after this, past the start at 10:30. The page was opened with an appointment
    // still ahead, so the submission has to look at the time again.
    await pass(15 * 60_000);
    expect(await open.submit()).toBe(false);
    expect([open.screen.tell.mock.calls.length, flow.save.mock.calls.length]).toEqual([1, 0]);
  });
});

it('keeps the signature of a draft only up to the page on which that was left', async () => {
  // The draft was left on page 4, and the form opens on page 3. The recording follows on page 4,
  // within what was reached, and still counts. The signature is on page 5, beyond that, and is
  // dropped.
  const saved = { currency: 'CNY', heard: '已完整播放', signature: 'S', currentPageNum: 4 };
  const start = openPage({ ...page([field('currency')]), data: saved }, { saveDraft: undefined }, { saved });
  const heard = await goOn(start, { ...page([field('heard', { showType: 'audio' })]), nextPageName: '风险揭示' });
  expect(heard.values()).toEqual({ heard: '已完整播放' });
  const signing = await goOn(heard, { ...page([field('signature', { showType: 'signature' })]), nextPageName: '签署' });
  expect(signing.values()).toEqual({ signature: null });
});

// The form opens on page 3, so the recording is on page 4. It counts if the draft was left there
// and the terms are the same. A draft left on page 3 asks for it again, even when that page has no
// terms.
it.each([
  ['on this page, and nothing has changed', 4, { currency: 'CNY' }, '已完整播放'],
  ['on this page, but an earlier one has changed', 4, { currency: 'USD' }, null],
  ['before this page', 3, { currency: 'CNY' }, null],
  ['before this page, on one without terms', 3, { video: 'V' }, null],
])('a recording that was heard in a draft left %s', async (_, currentPageNum, entry, heard) => {
  const saved = { currency: 'CNY', video: 'V', heard: '已完整播放', currentPageNum };
  const showType = 'video' in entry ? 'faceVerify' : 'select';
  const terms = Object.keys(entry).map((code) => field(code, { showType }));
  const start = openPage({ ...page(terms), data: saved }, { saveDraft: undefined }, { saved });
  for (const [code, value] of Object.entries(entry)) start.change(code, value);
  const recording = field('heard', { showType: 'audio', allowableValueMap: { fileName: 'terms.mp3' } });
  expect((await goOn(start, { ...page([recording]), nextPageName: '风险揭示' })).values()).toEqual({ heard });
});

it('keeps what was agreed to in a rejected application, until its terms change', async () => {
  const saved = { currency: 'CNY', heard: '已完整播放', signature: 'S' };
  const first = { ...page([field('currency')]), data: saved };
  // For a submitted application the absence of currentPageNum doesn't matter, and both acts are
  // kept. Another currency then voids the signature, while the recording still counts, unlike in a
  // draft.
  const start = openPage(first, { saveDraft: undefined }, { saved, wasSubmitted: true });
  const acts = [field('heard', { showType: 'audio' }), field('signature', { showType: 'signature' })];
  const signing = { ...page(acts), nextPageName: '签署' };
  const signed = await goOn(start, signing);
  expect(signed.values()).toEqual({ heard: '已完整播放', signature: 'S' });
  signed.close();
  start.change('currency', 'USD');
  expect((await goOn(start, signing)).values()).toEqual({ heard: '已完整播放', signature: null });
});
