/** What a form passes to each of its fields, for tests. */
export const fakeForm = () => ({
  values: {},
  attributes: [],
  onChange: jest.fn(),
  onBlur: jest.fn(),
  onPicture: jest.fn(),
  waitFor: jest.fn(),
  onOptions: jest.fn(),
  goOn: jest.fn(),
});
