// An error on the console fails the test that it was said in. Tests that mean to cause one listen
// for it themselves: `jest.spyOn(console, 'error').mockImplementation(…)`.
let said;

beforeEach(() => {
  said = [];
  console.error = (...parts) => void said.push(parts);
});

afterEach(() => {
  const [first] = said;
  if (!first) return;
  const cause = first.find((part) => part instanceof Error);
  throw new Error(`Nobody expected this error: ${first.join(' ')}`, { cause });
});
