import { useEffect, useState } from "react"

type AsyncState<Result> = readonly [result: Result | undefined, error: unknown, loading: boolean]

/**
 * Runs the function when the component is first shown, and again when a watched value changes. What
 * an earlier run still brings is then ignored.
 */
export const useAsync = <Result>(
  run: () => Promise<Result> | Result,
  deps: readonly unknown[] = [],
): AsyncState<Result> => {
  const [state, setState] = useState<AsyncState<Result>>([undefined, undefined, false])
  useEffect(() => {
    let isCurrent = true
    const update = (next: (state: AsyncState<Result>) => AsyncState<Result>) => {
      if (isCurrent) setState(next)
    }
    const start = async () => {
      update(([result, error]) => [result, error, true])
      try {
        const result = await run()
        update(([, error]) => [result, error, false])
      } catch (error) {
        // A failure that says nothing leaves everything as if there had been no run.
        const isTold = Boolean((error as Error | undefined)?.message)
        update(([result]) => (isTold ? [result, error, false] : [undefined, undefined, false]))
      }
    }
    start()
    return () => {
      isCurrent = false
    }
    // biome-ignore lint/correctness/useExhaustiveDependencies: the caller names them
  }, deps)
  return state
}
