/*
 * Overrides the browser's safe area and checks that a mounted component receives the new insets.
 */
import { expect, test } from "vitest"
import { cdp } from "vitest/browser"
import { render } from "@/testing/render"
import { type Insets, useSafeArea } from "."

let insets: Insets

const Corner = () => {
  insets = useSafeArea()
  return null
}

test("the insets follow the device when it is turned", async () => {
  const turn = async (insets: object) => {
    await cdp().send("Emulation.setSafeAreaInsetsOverride", { insets })
    // The insets are only measured again on this event, so the test sends it itself.
    visualViewport!.dispatchEvent(new Event("resize"))
  }
  render(<Corner />)
  expect(insets).toEqual({ top: 0, right: 0, bottom: 0, left: 0 })
  await turn({ top: 44, bottom: 34 })
  await expect.poll(() => insets).toEqual({ top: 44, right: 0, bottom: 34, left: 0 })
  // Ends the override, which belongs to the browser and not to the component.
  await turn({})
})
