import { render } from "./render"

/** Renders a component that uses the hook. Returns the results of the hook, latest first. */
export const drawHook = <Result,>(useHook: () => Result): Result[] => {
  const drawings: Result[] = []
  render(<Probe useHook={useHook} onDraw={(result) => drawings.unshift(result)} />)
  return drawings
}

export const Probe = <Result,>({
  useHook,
  onDraw,
}: {
  useHook: () => Result
  onDraw: (result: Result) => void
}) => {
  onDraw(useHook())
  return null
}
