/**
 * Runs the actions of one name one after the other, those of other tabs included. For whoever reads
 * a stored value, changes it and writes it back.
 */
export const inTurn = <Result>(name: string, action: () => Promise<Result>): Promise<Result> =>
  navigator.locks.request(name, action)
