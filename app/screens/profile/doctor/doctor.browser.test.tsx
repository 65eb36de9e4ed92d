import { beforeAll, beforeEach, expect, test } from "vitest"
import { page } from "vitest/browser"
import { Api } from "@/data/services"
import { Localization, UserType } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { renderRouter } from "@/shell/testRouter"
import { control, type SignedIn, signIn } from "@/testing/localService"

const api = Api.getInstance()
let ann: SignedIn

beforeAll(async () => {
  await Localization.setLocale("en")
  ann = await signIn("Ann")
  await api.initSession({ token: ann.token })
  await api.updateProfile({ type: UserType.DOCTOR })
})
beforeEach(async () => {
  renderRouter()
  await Navigation.reset("General")
  await Navigation.navigate("MemberProfile", { id: String(ann.id) })
})

const button = (name: string) => page.getByRole("button", { name })
const fill = (name: string, value: string) =>
  page.getByRole("textbox", { name, exact: true }).fill(value)
const save = () => button("Save").click()

test("a bank account needs all fields and the number twice, and stays out of the address", async () => {
  await button("Provide information for payments").click()
  await fill("Account number", "1234")
  await save()
  await expect.element(page.getByText("Please enter all fields")).toBeVisible()
  await fill("Routing Number", "021000021")
  await fill("Repeat Account number", "1235")
  await fill("Bank Name", "First Bank")
  await save()
  await expect.element(page.getByText("does not equal the repeat")).toBeVisible()
  expect(api.currentUser?.accountNumber).toBeFalsy()
  expect(location.href + JSON.stringify(history.state)).not.toContain("1234")
  await fill("Repeat Account number", "1234")
  await save()
  await expect.element(page.getByText("Saved")).toBeInViewport()
  await expect.element(button("Account number 1234")).toBeVisible()
})

test("the phone number of the office has to be valid", async () => {
  await button("Phone").click()
  const error = page.getByText("Enter valid phone number")
  await expect.element(button("Save")).toBeDisabled()
  await expect.element(error).not.toBeInTheDocument()
  await fill("Phone number", "+49 30")
  await expect.element(error).toBeVisible()
  await fill("Phone number", "+49 30 901820")
  await save()
  await expect.element(button("Phone +4930901820")).toBeVisible()
})

const add = async (street: string) => {
  await button("Add Address").click()
  await fill("House number", "12")
  const error = page.getByText("Please enter all required fields")
  await expect.element(error).not.toBeInTheDocument()
  await save()
  await expect.element(error).toBeVisible()
  await fill("Street name", street)
  await fill("Name of town", "Mobile")
  await fill("Zip code", "36601")
  await save()
}

test("the first address is the main one, also after the deletion of another", async () => {
  await add("Main St")
  await expect.element(button("Main Address 12 Main St, Mobile, AL 36601 US")).toBeVisible()
  await add("Side St")
  await expect.element(button("Address 1 12 Side St")).toBeVisible()
  await button("Main Address").click()
  await button("Delete").click()
  await expect.element(button("Main Address 12 Side St")).toBeVisible()
  await expect.element(page.getByText("Main St")).not.toBeInTheDocument()
})

test("a changed address doesn't undo what another device has changed", async () => {
  const town = {
    houseNumber: "7",
    cityName: "Mobile",
    state: "AL",
    zipCode: "36601",
    country: "US",
  }
  const saveElsewhere = async (...streets: string[]) => {
    const { addresses = [] } = (await api.http.getProfile()).data
    const added = streets.map((streetName) => ({ ...town, streetName }))
    const all = [...addresses, ...added]
    await api.http.putAddress(
      all.map((address, at) => ({ ...address, apartmentNumber: null, isMain: at === 0 })),
    )
  }
  await api.putAddress({ userId: String(ann.id), addresses: [] })
  await saveElsewhere("First St", "Second St")
  const lost = { request: "PUT /v1/accounts/addresses", isCarriedOut: true, status: 504 }
  await control("fault", ann, lost)
  await add("Third St")
  await expect.element(page.getByText("Something went wrong")).toBeVisible()
  await control("clear-faults", ann)
  await saveElsewhere()
  await fill("Street name", "Third Ave")
  await save()
  await expect.element(button("Main Address 7 First St")).toBeVisible()
  await expect.element(button("Address 2 12 Third Ave")).toBeVisible()

  await saveElsewhere("Fourth St")
  await button("Address 1 7 Second St").click()
  await fill("House number", "8")
  await save()
  await expect.element(button("Address 1 8 Second St")).toBeVisible()
  await expect.element(button("Address 3 7 Fourth St")).toBeVisible()

  await saveElsewhere("Fifth St")
  await button("Main Address 7 First St").click()
  await button("Delete").click()
  await expect.element(button("Main Address 8 Second St")).toBeVisible()
  await expect.element(button("Address 3 7 Fifth St")).toBeVisible()
})
