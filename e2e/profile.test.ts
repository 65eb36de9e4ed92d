/*
 * Keeps two signed-in users open at once and checks that each change Ann saves in her profile
 * shows up on Ben's pages. Ben stays in the room during the first two edits, so one lazy message
 * locator, with no reload, sees first the new name and then the picture. The steps depend on each
 * other: after the first save Ann's own button is found only under the new name.
 */
import { test } from "vitest"
import { openRoom } from "./chat.ts"
import { control, createPerson, createRoom, openAs, request, say } from "./people.ts"
import { pressAtRest } from "./phone.ts"
import { PIXEL } from "./pixel.ts"

test("a user edits their profile, and others see the new name and picture at once", async () => {
  const [ann, ben] = await Promise.all([createPerson("Ann Lee"), createPerson("Ben")])
  // Only doctors have an address.
  await request(ann, "/accounts/profile", { type: "DOCTOR" }, "PUT")
  await say(ann, await createRoom(ann, "Weekend", [ben]), "I bring cake")
  const [hers, his] = await Promise.all([openAs(ann), openAs(ben)])

  await openRoom(his.page, "Weekend")
  const message = his.page.getByTestId("message_container").filter({ hasText: "I bring cake" })
  await message.getByText("Ann Lee").waitFor()

  const { page } = hers
  const button = (name: string) => page.getByRole("button", { name })
  // An exact match, because names otherwise match as parts of longer ones and ignore case.
  const field = (name: string) => page.getByRole("textbox", { name, exact: true })
  const save = async () => {
    await pressAtRest(button("Save"))
    // The save counts as finished once the edit screen is gone. Without this wait the next tap
    // could land on the form that is closing.
    await page.getByTestId("edit_screen").waitFor({ state: "detached" })
  }
  await page.getByRole("button", { name: "Ann Lee", exact: true }).tap()
  await button("Username").tap()
  await field("Username").fill("Annabel")
  await save()
  await message.getByText("Annabel").waitFor()

  // The user leaves the screen while the picture is still being uploaded.
  await control("fault", { phone: ann.phone, request: "PUT /files/*", delay: 2000 })
  // Listening starts before the tap, or a chooser that opens quickly would be missed.
  const [picker] = await Promise.all([
    page.waitForEvent("filechooser"),
    button("Choose a picture").tap(),
  ])
  await picker.setFiles({ name: "me.png", mimeType: "image/png", buffer: PIXEL })
  await pressAtRest(button("Save"))
  await button("Save").waitFor({ state: "detached" })
  await button("Go back").tap()
  await message.locator("img").waitFor()

  await page.getByRole("button", { name: "Annabel", exact: true }).tap()
  await button("Profile Link").first().tap()
  // The id keeps the link apart from those of other test users.
  await field("Profile Link").fill(`annabel-${ann.id}`)
  await page.getByText("is available").waitFor()
  await save()
  await page.getByText(`/annabel-${ann.id}`).waitFor()

  await button("Add Address").tap()
  const address = {
    "House number": "12",
    "Street name": "Main St",
    "Name of town": "Mobile",
    "Zip code": "36601",
  }
  for (const [name, text] of Object.entries(address)) await field(name).fill(text)
  await save()

  await his.page.goto(`/room/members/profile/${ann.id}`)
  // The test never types AL or US, so this line also checks that both are filled in elsewhere.
  await his.page.getByText("12 Main St, Mobile, AL 36601 US").waitFor()
  await his.page.getByRole("heading", { name: "Annabel" }).waitFor()
})
