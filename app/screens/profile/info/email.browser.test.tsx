import { expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { Api } from "@/data/services"
import { openSession } from "@/data/services/testSession"
import { Localization } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { renderRouter } from "@/shell/testRouter"
import { signIn } from "@/testing/localService"

vi.mock("@/foundation", async (original) => ({ ...(await original<object>()), isYulp: true }))

test("a verified address is replaced only after a question, and never by somebody else's", async () => {
  await Localization.setLocale("en")
  const api = Api.getInstance()
  const [ann, ben] = await Promise.all([signIn("Ann"), signIn("Ben")])
  const address = (name: string) => `${name}-${ann.id}@example.com`
  await (await openSession(ben)).api.updateProfile({ email: address("ben") })
  await api.initSession({ token: ann.token })
  await api.updateProfile({ email: address("ann") })
  renderRouter()
  await Navigation.reset("General")
  await Navigation.navigate("MemberProfile", { id: String(ann.id) })
  await expect.element(page.getByText("Resend email")).toBeVisible()
  api.db.safeSave("User", { id: String(ann.id), emailVerified: true })
  await expect.element(page.getByText("Resend email")).not.toBeInTheDocument()

  const button = (name: string) => page.getByRole("button", { name })
  await button("Email").click()
  const field = page.getByRole("textbox")
  await field.fill(` ${address("ANN")} `)
  await expect.element(button("Save")).toBeDisabled()
  await field.fill(address("Ben"))
  await button("Save").click()
  await button("Cancel").click()
  await expect.element(button("Save")).toBeEnabled()
  expect(api.currentUser?.email).toBe(address("ann"))
  await button("Save").click()
  await page.getByRole("button", { name: "OK", exact: true }).click()
  const refusal = page.getByRole("alert")
  await expect.element(refusal).toHaveTextContent(`Email ${address("ben")} already exists`)
  await field.fill(address("anna"))
  await button("Save").click()
  await page.getByRole("button", { name: "OK", exact: true }).click()
  await expect.element(button("Email")).toHaveTextContent(address("anna"))
})
