/*
 * Renders one page of a server-described form, with its header, fields and a foot for confirmation
 * and button. `useFormPage` provides the page, the form and the moves between pages. The page's
 * store holds the record and its errors, the form's store the values; edits go out through `page`
 * and come back as new values from the form. While `isBusy` is set, fields and confirmation stand
 * still and going back does nothing.
 */
import { useIsFocused } from '@react-navigation/native';
import { type ReactNode, useSyncExternalStore } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { useStore } from 'zustand';
import { BottomBtnContainer } from '@/components/BottomBtn';
import { Button } from '@/components/Button';
import { CustomHeader } from '@/components/CustomHeader';
import { FormSheet } from '@/components/FormPage';
import { ScrollForm } from '@/components/KeyboardAwareScrollForm/ScrollForm';
import { rowKeys } from '@/components/PagedList/rowKeys';
import { Spin } from '@/components/Spin';
import { StandStill } from '@/components/StandStill';
import { TagText } from '@/components/TagText';
import { Tick } from '@/components/Tick';
import { useOwnWayBack } from '@/navigation/useOwnWayBack';
import type { FormField, FormValues } from '@/services/http/api/applications';
import { useGlobalStore } from '@/stores/global';
import { FormFieldItem } from './FormFieldItem';
import { confirmationOf, fieldsOf, isReady, type PageRecord } from './fieldValues';
import type { Form } from './form';
import { type FormPageOptions, useFormPage } from './useFormPage';

interface FormPageScreenProps extends FormPageOptions {
  /** The title of pages without a name. */
  title?: string;
  /**
   * Goes straight to the header's close button, so unlike going back it also works while the page
   * is busy.
   */
  onClose: () => void;
  /**
   * Replaces going back to the page below. `showPrevious` loads the previous page from the server and shows it in place
   * of this one.
   */
  onBack?: (showPrevious: () => void) => void;
  /** Between header and fields. */
  renderHead?: (record: PageRecord) => ReactNode;
  /** Above the first field; scrolls with it. */
  renderPageNote?: (record: PageRecord) => ReactNode;
  /** Below a field. */
  renderNote?: (field: FormField) => ReactNode;
  /**
   * Prefix of the test ids inside. With "apply", the field `idCardFaceId` gets
   * "apply.field.idcardfaceid", and the button "apply.button.next", or "apply.button.submit" on
   * the final page.
   */
  testID: string;
}

/** One page of a form that the server describes. */
export function FormPageScreen({
  title,
  onClose,
  onBack,
  renderHead,
  renderPageNote,
  renderNote,
  testID,
  ...options
}: FormPageScreenProps) {
  const colors = useGlobalStore((state) => state.colors);
  // `goOn` belongs to the button; `goOnIfReady` is handed to the fields, so that a widget can move
  // the form on by itself.
  const { page, form, goOn, goOnIfReady, goBack, isBusy } = useFormPage(options);
  // `picturesUnderWay` is a count, so the spinner stays until the last of several pictures is
  // done.
  const { record, errors, pointedAt, picturesUnderWay } = useStore(page.store);
  const values = useValues(form);
  const fields = fieldsOf(record);
  const keys = rowKeys(fields, ({ code }) => code); // several texts may share a code
  // Shown in the foot instead of among the fields, but its value lives in the same form under its
  // own code.
  const confirmation = confirmationOf(record);
  // An empty name from the server also falls back to the title.
  const pageName = record.nextPageName || title;

  // The order matters: a busy page swallows the gesture before `onBack` hears of it. `onBack` then
  // decides whether to call `showPrevious`; without it, the page below comes back.
  useOwnWayBack((leave) => {
    if (isBusy) return;
    if (onBack) return onBack(() => void goBack());
    leave();
  });

  // An error is shown only while the field still holds the entry it was given for: if "12" was
  // refused, typing "123" hides the message and going back to "12" shows it again. The comparison
  // is by identity, so a new array or object counts as another entry. `comesIntoView` passes on
  // the `pointedAt` object itself and not just true, because a new object makes the page scroll to
  // the same field once more.
  return (
    <View style={[styles.page, { backgroundColor: colors.secondBackground }]}>
      <CustomHeader
        isBack
        leftComponent={pageName}
        onClose={onClose}
        backButtonTestID={`${testID}.header.back`}
        closeButtonTestID={`${testID}.header.close`}
        closeButtonAccessibilityLabel={options.words.close}
        titleTestID={`${testID}.header.title`}
      />
      {renderHead?.(record)}
      <FormSheet>
        <Spin loading={picturesUnderWay > 0} text="正在处理图片...">
          <ScrollForm contentContainerStyle={styles.content}>
            {/* live, because the page first finishes the entries, which the customer has to see */}
            <StandStill when={isBusy} isLive style={styles.fields}>
              {renderPageNote?.(record)}
              {fields.map((field, index) => (
                <FormFieldItem
                  key={keys[index]}
                  field={field}
                  value={values[field.code]}
                  values={values}
                  attributes={record.attributes ?? []}
                  error={errors[field.code]?.entry === values[field.code] ? errors[field.code]?.message : undefined}
                  comesIntoView={field.code === pointedAt?.code && pointedAt}
                  note={renderNote?.(field)}
                  onChange={(value, others) => page.change(field.code, value, others)}
                  onBlur={() => page.leaveField(field.code)}
                  onPicture={(picture, side) => page.takePicture(field.code, picture, side)}
                  waitFor={page.waitFor}
                  onOptions={(options) => page.takeOptions(field.code, options)}
                  goOn={goOnIfReady}
                  testID={`${testID}.field.${field.code.toLowerCase()}`}
                />
              ))}
            </StandStill>
          </ScrollForm>
        </Spin>
      </FormSheet>
      {(confirmation || record.showNextButton || record.finalPage) && (
        <BottomBtnContainer style={styles.foot}>
          {confirmation && (
            <StandStill when={isBusy} isLive>
              <Confirmation
                field={confirmation}
                isSet={values[confirmation.code] === true}
                onChange={(isSet) => page.change(confirmation.code, isSet)}
                testID={`${testID}.radio.pageswitch`}
              />
            </StandStill>
          )}
          {(record.showNextButton || record.finalPage) && (
            <Button
              title={record.finalPage ? '确定' : '下一步'}
              accessibilityLabel={record.finalPage ? options.words.submit : options.words.next}
              loading={isBusy}
              disabled={!isReady(record, values)}
              onPress={goOn}
              testID={`${testID}.button.${record.finalPage ? 'submit' : 'next'}`}
            />
          )}
        </BottomBtnContainer>
      )}
    </View>
  );
}

/** The form's values. Pages below the present one don't follow them, so that typing stays fast on a later page. */
function useValues({ store }: Form): FormValues {
  // Without a subscription the values are still read at each render, so a page that comes into
  // focus again shows the present ones at once.
  const isPresent = useIsFocused();
  return useSyncExternalStore(isPresent ? store.subscribe : neverChanges, store.getState);
}

/**
 * Defined once outside the component: a new function at each render would make React subscribe
 * again each time. It returns an empty function because React calls the result to unsubscribe.
 */
const neverChanges = () => () => {};

interface ConfirmationProps {
  field: FormField;
  isSet: boolean;
  /**
   * Gets the new state, not the present one.
   */
  onChange: (isSet: boolean) => void;
  testID: string;
}

/**
 * Keeps no state of its own: a press reports the opposite of `isSet`, and the tick moves once the
 * form's value has changed. The label for screen readers is a substitute for a missing name;
 * otherwise the text itself is read.
 */
function Confirmation({ field, isSet, onChange, testID }: ConfirmationProps) {
  return (
    <ScrollView style={styles.declaration}>
      <Pressable
        role="checkbox"
        aria-checked={isSet}
        aria-label={field.name ? undefined : '页面切换确认'}
        testID={testID}
        onPress={() => onChange(!isSet)}
        style={styles.confirmation}
      >
        <View style={styles.tick}>
          <Tick isSet={isSet} />
        </View>
        <TagText style={styles.confirmationText}>{field.name}</TagText>
      </Pressable>
    </ScrollView>
  );
}

/**
 * The tick's box is 22 high like one line of the text, which centres the tick on the first line
 * however long the text is.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  content: { padding: 16 },
  fields: { gap: 20 },
  foot: { flexDirection: 'column', alignItems: 'stretch', gap: 4, paddingTop: 8 },
  // limited, so that a long text leaves room for the fields
  declaration: { flexGrow: 0, maxHeight: 140 },
  confirmation: { flexDirection: 'row', gap: 10, paddingVertical: 6 },
  tick: { height: 22, justifyContent: 'center' },
  confirmationText: { fontSize: 14, lineHeight: 22 },
});
