/*
 * Presses buttons in a browser and records which clicks get past the guard. The guard is installed
 * once and remembers the last press across tests, so each test first waits. The page's handler
 * removes some buttons, which moves another under the finger for the second press.
 */
import { beforeEach, expect, test } from "vitest"
import { userEvent } from "vitest/browser"
import { putFinger } from "@/testing/fingers"
import { ignoreSecondTaps } from "./ignoreSecondTaps"

ignoreSecondTaps()

let pressed: string[]
const find = (name: string) => document.getElementById(name)!
const tap = async (name: string) => (await putFinger(find(name))).lift()
const wait = (duration: number) => new Promise((resolve) => setTimeout(resolve, duration))

beforeEach(async () => {
  // Longer than between two taps of the same double tap.
  await wait(500)
  pressed = []
  document.body.innerHTML = `
    <style>button, input { width: 36px; height: 36px; padding: 0; border: 0 }</style>
    <div><button id="open"></button><button id="1"></button><button id="2"></button></div>
    <div data-in-series><button id="Ann"></button><button id="Ben"></button></div>
    <input id="field">`
  // The guard stops an ignored click in the capture phase at the window, so it never reaches this
  // handler and leaves no entry in `pressed`.
  document.onclick = ({ target }) => {
    const { id } = target as Element
    pressed.push(id)
    // The next one takes its place.
    if (id === "open" || id === "Ann") find(id).remove()
  }
})

test.each([
  ["the same button again", "1", () => tap("1"), ["1", "1"]],
  ["a neighbour", "1", () => tap("2"), ["1", "2"]],
  ["what has taken the place of the first button", "open", () => tap("1"), ["open"]],
  ["the next one of a series", "Ann", () => tap("Ben"), ["Ann", "Ben"]],
  ["a click without a press", "open", async () => find("1").click(), ["open", "1"]],
  [
    "a press after typing",
    "open",
    async () => {
      // The key fires `beforeinput`, which makes the guard forget the first tap.
      find("field").focus()
      await userEvent.keyboard("a")
      await tap("1")
    },
    ["open", "1"],
  ],
])("second tap: %s", async (_, first, pressAgain, expected) => {
  await tap(first)
  await expect.poll(() => pressed).toEqual([first])
  await pressAgain()
  // The browser sends the click a little after the touch.
  await wait(100)
  expect(pressed).toEqual(expected)
})

test("a finger slightly beside a button presses it, and then the same one or its neighbour", async () => {
  // The gap puts the point 3 px beside the first button and 13 px from the second.
  find("2").style.marginLeft = "16px"
  const { right, top } = find("1").getBoundingClientRect()
  const tapBeside = async () => (await putFinger({ x: right + 3, y: top + 18 })).lift()
  await tapBeside()
  await expect.poll(() => pressed).toEqual(["1"])
  await tapBeside()
  await expect.poll(() => pressed).toEqual(["1", "1"])
  await tap("2")
  await expect.poll(() => pressed).toEqual(["1", "1", "2"])
})

test("the second click of a double click doesn't press what has appeared, nor does it take the focus", async () => {
  // Puts the field right after the button, so that it slides under the pointer when the button
  // goes.
  find("open").replaceWith(find("open"), find("field"))
  await userEvent.dblClick(find("open"))
  expect(pressed).toEqual(["open"])
  expect(document.activeElement).toBe(document.body)
  // A single mouse click has a `detail` of 1, so it counts however soon it follows.
  await userEvent.click(find("field"))
  expect(pressed).toEqual(["open", "field"])
})
