import type { HttpAnswer, HttpCall } from '../transport';

const noAnswer = async (call: HttpCall): Promise<HttpAnswer> => {
  throw new Error(`Nobody answers ${call.url} in this test.`);
};

/** Tests say what the site answers: `transport.mockImplementation(async (call) => …)`. */
export const transport = jest.fn(noAnswer);
