import { useEffect, useRef } from "react"

/** Like `useEffect`, but doesn't run when the component is mounted. */
export const useUpdateEffect = (run: () => unknown, deps?: readonly unknown[]): void => {
  const isMounted = useRef(false)
  useEffect(
    () => () => {
      // In strict mode, React mounts a component twice. The second time isn't a change either.
      isMounted.current = false
    },
    [],
  )
  useEffect(() => {
    if (isMounted.current) run()
    isMounted.current = true
    // biome-ignore lint/correctness/useExhaustiveDependencies: the caller chooses the dependencies
  }, deps)
}
