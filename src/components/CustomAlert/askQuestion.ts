import { type CustomAlertButton, type CustomAlertConfig, customAlert } from '.';

interface Question<Value> extends Omit<CustomAlertConfig, 'buttons'> {
  /** The buttons. One without a value counts as closing the dialog. */
  answers: readonly (Pick<CustomAlertButton, 'text' | 'style'> & { value?: Value })[];
}

/** Asks the user in the app's dialog. Resolves to the value of the pressed button, or to undefined. */
export async function askQuestion<Value>({ answers, ...question }: Question<Value>): Promise<Value | undefined> {
  let given: Value | undefined;
  const buttons = answers.map(({ value, ...button }) => ({
    ...button,
    onPress: () => {
      given = value;
    },
  }));
  await customAlert({ ...question, buttons });
  return given;
}
