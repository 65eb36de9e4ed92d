/*
 * A single run through the member list of a shared room: Ann holds a finger on Ben, follows him,
 * opens a direct chat and blocks him there. The proof comes from another place, the list of
 * blocked users in the settings. Each step starts on the screen that the step before it left open.
 */
import { test } from "vitest"
import { openRoom } from "./chat.ts"
import { createPerson, createRoom, openAs } from "./people.ts"
import { pressAtRest, pressLong } from "./phone.ts"

test("a member of a room is followed, gets a direct chat, and is blocked", async () => {
  const [ann, ben] = await Promise.all([createPerson("Ann"), createPerson("Ben")])
  await createRoom(ben, "Chess club", [ann])
  const { page } = await openAs(ann)
  // Playwright accepts part of a name unless it is told otherwise, so "Follow" would also match
  // "Following".
  const button = (name: string) => page.getByRole("button", { name, exact: true })

  await openRoom(page, "Chess club")
  await button("More actions").tap()
  await button("Member list").tap()
  await pressLong(page.getByTestId("room_members").getByTestId("Ben"))
  await button("Follow").tap()
  await button("Following").waitFor()
  await button("1-on-1").tap()
  await page.getByTestId("direct_screen").waitFor({ state: "detached" })
  await button("More actions").tap()
  await button("Block user").tap()
  await pressAtRest(button("Yes"))

  await page.getByRole("tab", { name: "Settings" }).tap()
  await button("Privacy and Security").tap()
  await page.getByRole("button", { name: "Blocked users" }).tap()
  await page.getByTestId("users_list").getByTestId("Ben").waitFor()
})
