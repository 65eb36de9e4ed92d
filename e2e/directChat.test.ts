import { test } from "vitest"
import { createPerson, request, signIn } from "./people.ts"
import { pressAtRest, pressLong, takePhone } from "./phone.ts"

test("a member of a room is followed, gets a direct chat, and is blocked", async () => {
  const [ann, ben] = await Promise.all([createPerson("Ann"), createPerson("Ben")])
  await request(ben, "/rooms/group", { name: "Chess club", contacts: [String(ann.id)] })
  const { context, page } = await takePhone()
  const button = (name: string) => page.getByRole("button", { name, exact: true })
  await page.goto("/")
  await signIn(page, ann)

  await page.getByTestId("list_item").filter({ hasText: "Chess club" }).tap()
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
  await context.close()
})
