/*
 * Checks that a sheet hands a late error over to the alert host, which is rendered beside it for
 * that purpose.
 */
import { expect, test } from "vitest"
import { page } from "vitest/browser"
import { noop } from "@/foundation"
import { AlertHost } from "@/platform/dialogs"
import { render } from "@/testing/render"
import { BottomSheet } from "./BottomSheet"
import { Button } from "./Button"

test("an error that arrives while the sheet slides out is shown all the same", async () => {
  const draw = (error?: string) =>
    render(
      <>
        <BottomSheet isVisible error={error} onHide={noop}>
          {({ close }) => <Button title="Close" onPress={close} />}
        </BottomSheet>
        <AlertHost />
      </>,
    )
  draw()
  await page.getByRole("button", { name: "Close" }).click()
  // `isVisible` is still true here: only the press on Close has started the slide out, before the
  // parent knows of it.
  draw("Your card was declined.")
  await expect.element(page.getByRole("alertdialog")).toHaveTextContent("Your card was declined.")
})
