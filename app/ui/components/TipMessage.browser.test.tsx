/*
 * Renders the banner with a short animation of 100 ms and follows one region through showing,
 * hiding, showing again and finally emptying. The steps build on each other, because each `draw`
 * updates the same mounted banner.
 */
import { expect, test } from "vitest"
import { page } from "vitest/browser"
import { render } from "@/testing/render"
import { TipMessage, type TipMessageProps, TypeTipMessage } from "./TipMessage"

const draw = (props: TipMessageProps) =>
  render(<TipMessage isSlideDown duration={100} {...props} />)
const banner = () => page.getByRole("status")

test("a banner keeps its text while it disappears, and stays if it is shown again", async () => {
  const copied = { message: "Copied", iconName: "copy" } as const
  draw({})
  // Screen readers may ignore a region that appears together with its text.
  const region = banner().element()
  draw({ ...copied, isVisible: true })
  await expect.element(banner()).toHaveTextContent("Copied")
  expect(banner().element()).toBe(region)

  draw({})
  // The props are already empty here, so the text comes from what the banner remembered when it
  // was last visible.
  expect(banner().element().textContent).toBe("Copied")
  draw({ type: TypeTipMessage.Saved, message: "not read", isVisible: true })
  // Waits longer than the 100 ms exit. If showing the banner again didn't cancel the exit timer,
  // the content would be gone by now.
  await new Promise((resolve) => setTimeout(resolve, 150))
  await expect.element(banner()).toHaveTextContent("Saved")
  await expect.element(banner()).toBeVisible()

  draw({})
  await expect.element(banner()).toBeEmptyDOMElement()
})
