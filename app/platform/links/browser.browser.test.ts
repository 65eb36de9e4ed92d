/*
 * Opens real windows whose page answers like the client after a sign-in, and checks which answers
 * are accepted. The address comparison behind that is also tested alone.
 */
import { expect, test, vi } from "vitest"
import { isSamePage, openPage, openSignInPage, returnFromSignIn } from "."

/** A page that sends the same message as `returnFromSignIn` in the client. */
const comeBack = (url: string) => {
  const answer = JSON.stringify({ "sign-in": url })
  const script = `opener?.postMessage(${answer}, "*"); close()`
  // A blob address has the origin of the page that created it, so the message passes the origin
  // check in `openSignInPage`.
  return URL.createObjectURL(new Blob([`<script>${script}</script>`], { type: "text/html" }))
}
const redirectUrl = `${location.origin}/auth/zek/verify`

test("a sign-in returns the address at which it ended", async () => {
  const url = `${redirectUrl}?code=7`
  await expect(openSignInPage(comeBack(url), redirectUrl)).resolves.toEqual({
    type: "success",
    url,
  })
})

test("a sign-in that ends elsewhere or is closed counts as cancelled", async () => {
  // Only the path differs here, "/auth/zek/verify.evil". The message is ignored, and the closed
  // window then ends the wait.
  const elsewhere = openSignInPage(comeBack(`${redirectUrl}.evil?code=7`), redirectUrl)
  await expect(elsewhere).resolves.toEqual({ type: "cancel" })
})

test("an opened page can't send messages to the client", async () => {
  const reached = vi.fn()
  addEventListener("message", reached)
  await expect(openPage(comeBack(redirectUrl))).resolves.toEqual({ type: "cancel" })
  // `openPage` resolves one interval after it saw the window closed, so a late message would still
  // have been counted.
  removeEventListener("message", reached)
  expect(reached).not.toHaveBeenCalled()
})

test("the client itself starts as usual", () => expect(returnFromSignIn()).toBe(false))

test.each([
  ["https://app.example/verify?code=1", "https://app.example/verify", true],
  ["https://app.example.evil/verify", "https://app.example/verify", false],
  ["https://app.example/verify-not", "https://app.example/verify", false],
  ["http://app.example/verify", "https://app.example/verify", false],
  ["nowhere", "https://app.example/verify", false],
])("%s leads to %s: %s", (address, expected, result) => {
  expect(isSamePage(address, expected)).toBe(result)
})
