/*
 * Runs `followLinks` in a browser with a real session of the local service, while the synchronised
 * state is set by hand. Each link is put into the storage of the tab and announced with the event
 * that `followLinks` listens to, so one subscription serves the whole test. The steps share one
 * navigation stack, so each must be back at the home screen before the next begins.
 */
import { beforeAll, expect, test } from "vitest"
import { page } from "vitest/browser"
import { Api } from "@/data/services"
import { whenSynced } from "@/data/services/testSession"
import { REFERRAL_LINK, TabStorage, URI_PREFIX } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { signIn } from "@/testing/localService"
import { renderRouter } from "../testRouter"
import { followLinks } from "./followLinks"

const api = Api.getInstance()
beforeAll(async () => {
  await api.initSession({ token: (await signIn("Ann")).token })
  await whenSynced(api)
})

test("only a link to a new room, topic or chat waits, and is forgotten if the user begins something", async () => {
  renderRouter()
  await Navigation.reset("General")
  const unfollow = followLinks(api)
  const sync = (isSynced: boolean) => {
    api.synced = isSynced
    api.emitter.emit("onSynced", isSynced)
  }
  const follow = (link: string) => {
    // The link must be stored first: the event then makes `followLinks` look for it while `synced`
    // is false.
    TabStorage.setItem(REFERRAL_LINK, URI_PREFIX + link)
    sync(false)
  }
  const current = async () => (await Navigation.getCurrentRoute())?.routeName
  const pause = () => new Promise((resolve) => setTimeout(resolve, 200))

  follow("room/blocked-users")
  await expect.poll(current).toBe("BlockedUsers")
  await Navigation.back()

  const { roomId } = api.db.getCollection("Topic").at(0)!
  const chat = `room/members/direct/${(await signIn("Ben")).id}`
  // `opensAtOnce` refuses each for another reason: a room that isn't stored, an unknown topic in a
  // stored room, and a user without a 1-on-1 chat.
  for (const link of ["room/info/unknown", `room/info/${roomId}/unknown`, chat]) {
    follow(link)
    await pause()
    // An impatient tap on an empty place.
    document.body.click()
    await pause()
    expect(await current()).toBe("General")
    sync(true)
    await expect.poll(current).toMatch(/Info$|^MemberProfile$/)
    await Navigation.back()
  }
  // The question whether to start the chat.
  await page.getByRole("button", { name: "Cancel" }).click()

  follow("room/info/unknown")
  await page.getByRole("searchbox").click()
  sync(true)
  await pause()
  expect(await current()).toBe("General")
  unfollow()
})
