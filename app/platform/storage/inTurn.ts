/**
 * Runs actions with the same name one after the other, also across tabs. Use it to read a stored
 * value, change it and write it back.
 */
export const inTurn = <Result>(name: string, action: () => Promise<Result>): Promise<Result> =>
  navigator.locks.request(name, action)
