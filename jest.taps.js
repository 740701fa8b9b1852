// Tests press faster than people, and everything in one place, where the second tap of a pair would
// count for nothing. Here each press comes a second after the last, unless a test says otherwise.
jest.mock('@testing-library/react-native/dist/events/builders/common', () => {
  const builders = jest.requireActual('@testing-library/react-native/dist/events/builders/common');
  let timestamp = 0;
  return {
    ...builders,
    buildTouchEvent() {
      const event = builders.buildTouchEvent();
      timestamp += 1000;
      return { ...event, nativeEvent: { ...event.nativeEvent, timestamp } };
    },
  };
});
