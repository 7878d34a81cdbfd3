/*
 * Shows a form page from a given record with no server behind it. `FieldsPage` opens the form with
 * the flow from `flowOf`, whose `step` answers in place of a server: with the same page and its
 * error messages, or with a page without fields once nothing required is missing.
 */
import { useState } from 'react';
import { Toast } from '@/components/Toast';
import { readDocument, storeDocument } from '@/features/accountForm/documents';
import { FormPageScreen } from '@/features/accountForm/FormPageScreen';
import { FormProgress } from '@/features/accountForm/FormProgress';
import { fieldsOf, isEmpty, type PageRecord } from '@/features/accountForm/fieldValues';
import { openForm } from '@/features/accountForm/form';
import type { FormFlow } from '@/features/accountForm/formFlow';
import type { FormField } from '@/services/http/api/applications';

/**
 * `more` is spread last, so it can replace any default. Fields of the same type on one page need
 * different codes, because values are looked up by code.
 */
export const field = (showType: string, name: string, more: Partial<FormField> = {}): FormField => ({
  code: showType,
  showType,
  name,
  required: true,
  ...more,
});

/** Renders a form page from a record like the server's. "下一步" shows the validation messages. */
export function FieldsPage({ record }: { record: PageRecord }) {
  // The initialiser opens the form before `FormPageScreen` first renders. It doesn't run again on
  // later renders, so a changed `record` needs a new mount.
  useState(() => openForm({ flow: flowOf(record), page: record }));
  return (
    <FormPageScreen
      words={{ goOn: '继续', quit: '退出', close: '关闭' }}
      onNext={() => Toast.success('全部完成')}
      onSubmitted={() => {}}
      renderHead={({ nextProgress }) => <FormProgress label="测评进度" progress={nextProgress} />}
      onClose={() => {}}
      testID="fields"
    />
  );
}

const flowOf = (record: PageRecord): FormFlow => ({
  step: async ({ data = {}, onlyCalc }) => {
    // A recalculation skips this check, so changing one value doesn't mark the fields still empty.
    const missing = onlyCalc ? [] : fieldsOf(record).filter(({ code, required }) => required && isEmpty(data[code]));
    const dynamicAttributes = missing.map(({ code, name }) => ({
      code,
      level: 'ERROR' as const,
      message: `请完成${name}`,
    }));
    const isDone = !onlyCalc && missing.length === 0; // the next page would be an empty one
    const attributes = isDone ? [] : record.attributes;
    return { error: false, success: true, data: { ...record, attributes, data, dynamicAttributes } };
  },
  recalculation: ({ values }) => ({ currentPageName: '', data: values, onlyCalc: true }),
  checksLastPage: false,
  save: async () => 'accepted',
  readPicture: readDocument,
  storePicture: storeDocument,
});
