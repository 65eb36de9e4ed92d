/*
 * Checks how hooks change their state over time: `useAsync`, `useRadio`, `useCallState`,
 * `useMessagesMultiSelect` and `useStopwatch`. The tests call the functions that a hook has
 * returned, wait for React to draw, and compare the newest state, which is at index 0. Several
 * calls are made between two waits, so the updates must build on each other and not on the last
 * drawn state.
 */
import { expect, test, vi } from "vitest"
import { drawHook, Probe } from "@/testing/drawHook"
import { render } from "@/testing/render"
import { useCallState } from "./unused"
import { useAsync } from "./useAsync"
import { useMessagesMultiSelect } from "./useMessagesMultiSelect"
import { useRadio } from "./useRadio"
import { useStopwatch } from "./useStopwatch"

const soon = (check: () => void) => vi.waitFor(check, { interval: 5 })
/**
 * A fixed wait, for checks that something did not change: `soon` would pass before a wrong update
 * could arrive.
 */
const drawn = () => new Promise((resolve) => setTimeout(resolve, 20))

test("results of earlier runs are ignored", async () => {
  // Keeps the `resolve` function of each question, so that the test can answer them in the wrong
  // order.
  const answers: Record<string, (answer: string) => void> = {}
  const seen: unknown[] = []
  const ask = (question: string) =>
    render(
      <Probe
        useHook={() =>
          useAsync(
            () =>
              new Promise<string>((resolve) => {
                answers[question] = resolve
              }),
            [question],
          )
        }
        onDraw={(state) => seen.unshift(state)}
      />,
    )
  ask("first")
  // Changes the dependency while the first run is still waiting, which makes that run outdated.
  ask("second")
  answers.second!("new")
  await soon(() => expect(seen[0]).toEqual(["new", undefined, false]))
  answers.first!("old")
  await drawn()
  expect(seen[0]).toEqual(["new", undefined, false])
})

test("the states of a radio choice, a call and a selection of messages", async () => {
  const states = drawHook(() => ({
    radio: useRadio<string>({ a: true, b: true }),
    call: useCallState(),
    messages: useMessagesMultiSelect(),
  }))
  const { radio, call, messages } = states[0]!
  // Both flags start as true, and the last one wins.
  expect(radio[2]).toBe("b")
  // There is no option "c", so both flags become false while `selected` stays "b".
  radio[1]("c")
  const [, dispatch, { SET_ERROR, SET_LOADING }] = call
  dispatch({ type: SET_ERROR, payload: "No" })
  // Ending the loading state keeps the error. Starting it again further below drops the error.
  dispatch({ type: SET_LOADING, payload: false })
  messages.onShow()
  messages.handleChange("1")
  await drawn()
  expect(states[0]!.radio).toMatchObject([{ a: false, b: false }, expect.anything(), "b"])
  expect(states[0]!.call[0]).toEqual({ loading: false, error: "No" })
  expect(states[0]!.messages).toMatchObject({
    isMultiSelectEnabled: true,
    selectedItems: { 1: true },
  })
  dispatch({ type: SET_LOADING, payload: true })
  // "1" is still selected from before. Adding "2", toggling "1" off and deselecting "2" leaves
  // nothing, which also ends the selection mode.
  messages.handleChange("2")
  messages.handleChange("1")
  messages.deselect(["2"])
  await drawn()
  expect(states[0]!.call[0]).toEqual({ loading: true })
  expect(states[0]!.messages).toMatchObject({ isMultiSelectEnabled: false, selectedItems: {} })
})

// The limit is in seconds and `elapsed` in milliseconds, so 0.1 means at least 100 at the end.
test("a stopwatch ends at its limit", async () => {
  const onFinish = vi.fn()
  const watch = drawHook(() => useStopwatch({ limit: 0.1, onFinish }))
  watch[0]!.start()
  await soon(() => expect(watch[0]!.elapsed).toBeGreaterThan(20))
  await soon(() => expect(onFinish).toHaveBeenCalledOnce())
  await drawn()
  const { elapsed } = watch[0]!
  expect(elapsed).toBeGreaterThanOrEqual(100)
  // Time goes on after the limit, but `elapsed` must not.
  await drawn()
  expect(watch[0]!.elapsed).toBe(elapsed)
  watch[0]!.reset()
  await soon(() => expect(watch[0]).toMatchObject({ elapsed: 0, startTime: undefined }))
})
