import { useEffect, useRef } from "react"

/** Runs when a watched value changes, not when the component is first shown. */
export const useUpdateEffect = (run: () => unknown, deps?: readonly unknown[]): void => {
  const isShown = useRef(false)
  useEffect(
    () => () => {
      // React may show a component twice: that is no change either.
      isShown.current = false
    },
    [],
  )
  useEffect(() => {
    if (isShown.current) run()
    isShown.current = true
    // biome-ignore lint/correctness/useExhaustiveDependencies: the caller names them
  }, deps)
}
