/** New login passwords: 8 to 20 characters, no blanks, with upper and lower case letters and digits. */
export const isLoginPassword = (text: unknown): text is string =>
  typeof text === 'string' && /^(?=.*[a-z])(?=.*[A-Z])(?=.*\d)\S{8,20}$/.test(text);

export const isPayPassword = (text: unknown): text is string => typeof text === 'string' && /^\d{6}$/.test(text);

export const LOGIN_PASSWORD_RULE = '密码须为8-20位，包含大写字母、小写字母和数字，且不含空格';
