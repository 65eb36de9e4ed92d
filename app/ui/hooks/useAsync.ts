import { useEffect, useState } from "react"

type AsyncState<Result> = readonly [result: Result | undefined, error: unknown, loading: boolean]

/**
 * Runs the function when the component is mounted and each time a dependency changes. Results of
 * earlier runs are then ignored.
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
        // An error without a message is ignored, as if the function had not run.
        const hasMessage = Boolean((error as Error | undefined)?.message)
        update(([result]) => (hasMessage ? [result, error, false] : [undefined, undefined, false]))
      }
    }
    start()
    return () => {
      isCurrent = false
    }
    // biome-ignore lint/correctness/useExhaustiveDependencies: the caller chooses the dependencies
  }, deps)
  return state
}
