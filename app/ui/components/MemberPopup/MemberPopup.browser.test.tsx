/*
 * Tests the member popup in a browser with a spied API and spied navigation. Closing, navigation
 * and the test's own actions write to one shared `events` array, so a single comparison checks
 * both what happened and in which order.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest"
import { page } from "vitest/browser"
import type { User } from "@/data/protocol"
import { Api } from "@/data/services"
import { Navigation } from "@/platform/navigation"
import { render } from "@/testing/render"
import { MemberPopup, type MemberPopupProps } from "."

const minutesAgo = (minutes: number) => new Date(Date.now() - minutes * 60_000)
/**
 * Six minutes are too long ago to count as online, while the four minutes in the server's reply
 * are not. The text therefore tells which of the two values is shown.
 */
const ann = { id: "7", visibleAs: "Ann Lee", lastSeen: minutesAgo(6) } as User
const seen = vi.spyOn(Api.getInstance(), "getUsersLastSeen")
const events: string[] = []

beforeEach(() => {
  // Emptied in place, because the handlers hold on to this same array.
  events.length = 0
  // By default the request fails, so the popup falls back to the stored date.
  seen.mockRejectedValue(new Error("No network"))
  vi.spyOn(Navigation, "navigate").mockImplementation(async (route) => void events.push(route))
})
afterEach(() => void vi.clearAllMocks())

const draw = (props?: Partial<MemberPopupProps>) =>
  render(<MemberPopup visible member={ann} onClose={() => events.push("close")} {...props} />)
const press = (name: string | RegExp) => page.getByRole("button", { name }).click()

test("shows the last visit from the server, or the stored one until the server answers", async () => {
  draw()
  await expect.element(page.getByText(/^Last seen .*\d/)).toBeVisible()
  // Unmounts the first popup, so that the next one starts without its state.
  render(null)
  seen.mockResolvedValue({ status: 200, data: [{ id: "7", lastSeen: minutesAgo(4) }] } as never)
  draw()
  await expect.element(page.getByText("Online")).toBeVisible()
  expect(seen).toHaveBeenLastCalledWith({ ids: ["7"] })
})

test("the popup closes before the profile opens, but only for actions with `isClosed`", async () => {
  const action = (title: string, isClosed?: boolean) => ({
    title,
    isClosed,
    touchableProps: { onPress: () => events.push(title) },
  })
  draw({ getActions: () => ({ global: [action("Follow"), action("Message", true)] }) })
  await press("Follow")
  await press("Message")
  // A pattern, because the name of this button also contains the presence text. The popup is still
  // there after two "close" events, since `draw` keeps `visible` set.
  await press(/Ann Lee/)
  expect(events).toEqual(["Follow", "close", "Message", "close", "MemberProfile"])
})
