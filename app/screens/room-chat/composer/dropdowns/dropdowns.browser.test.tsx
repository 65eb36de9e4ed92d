/*
 * Renders the dropdowns in a real browser and checks the texts and selections that a user would
 * see. Each test has a small `draw` helper that renders again with other props, so the later steps
 * also check how a component reacts to a change. Expectations on elements are awaited because they
 * retry until the page has caught up.
 */
import { View } from "react-native"
import { expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import { signInForAll } from "@/data/hooks/testSession"
import type { User } from "@/data/protocol"
import { AttachmentType, Localization } from "@/foundation"
import { render } from "@/testing/render"
import { MentionsDropdown } from "../../unused/MentionsDropdown"
import { AttachedMediaDropdown, MembersListItem } from "."

signInForAll()

test("people seen within the last five minutes are shown as online", async () => {
  // The expected texts are English, so the language must be set before the first drawing.
  await Localization.setLocale("en")
  const ago = (seconds: number) => new Date(Date.now() - seconds * 1000)
  const draw = (lastSeen?: Date) =>
    render(<MembersListItem id="1" name="Ann" visibleAs="Annie" lastSeen={lastSeen} />)
  // The limit is 300 seconds. One second on either side of it leaves room for the time that passes
  // before the row is drawn.
  draw(ago(299))
  await expect.element(page.getByRole("button")).toHaveTextContent("AnnieOnline")
  draw(ago(301))
  await expect.element(page.getByText("Online")).not.toBeInTheDocument()
})

test("attachments are named after the type of the first one", async () => {
  const { FILES, MEDIA } = AttachmentType
  const draw = (...types: AttachmentType[]) =>
    render(
      <AttachedMediaDropdown
        isVisible
        attachments={types.map((type, index) => ({ type, url: `/files/${index}.pdf` }))}
      />,
    )
  // The second attachment is of another type but is still counted as a file.
  draw(FILES, MEDIA)
  await expect.element(page.getByText("2 files")).toBeVisible()
  draw(MEDIA)
  await expect.element(page.getByText("1 media file")).toBeVisible()
  // Nothing is attached and nothing is being copied, so the component returns null.
  draw()
  expect(page.getByTestId("dropdown_media_attachments").query()).toBeNull()
})

test("several people can be searched and selected; closing the list clears the selection", async () => {
  const users = ["Ann", "Ben", "Anton"].map((name) => ({ id: name, name, visibleAs: name }))
  const onChange = vi.fn()
  const draw = (isVisible: boolean) =>
    render(
      <View style={{ alignSelf: "flex-end", width: 300, height: 50 }}>
        <MentionsDropdown
          isVisible={isVisible}
          // A new list, as after any change of a user.
          users={[...users] as unknown as User[]}
          activeIds={["Ben"]}
          onChange={onChange}
        />
      </View>,
    )
  // Reads the ids from the latest call, so each check sees the current selection and not the
  // earlier ones.
  const chosen = () => onChange.mock.lastCall?.[0].map(({ id }: User) => id)
  draw(true)
  const list = page.getByTestId("members_list")
  await page.getByRole("searchbox").fill("an")
  await expect.element(list).toHaveTextContent("Ann")
  await expect.element(list).not.toHaveTextContent("Ben")
  await list.getByRole("button", { name: "Anton" }).click()
  // Ben was hidden by the search but stays selected, and Anton is added behind him.
  expect(chosen()).toEqual(["Ben", "Anton"])
  // Draws with a new array of the same people, which must not reset the selection.
  draw(true)
  expect(chosen()).toEqual(["Ben", "Anton"])
  draw(false)
  // Polls, because the selection is cleared at some point after the drawing.
  await expect.poll(chosen).toEqual([])
})
