import { beforeAll, expect, test } from "vitest"
import { Api } from "@/data/services"
import { REFERRAL_LINK, TabStorage, URI_PREFIX } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { signIn } from "@/testing/localService"
import { renderRouter } from "../testRouter"
import { followLinks } from "./followLinks"

const api = Api.getInstance()
beforeAll(async () => api.initSession({ token: (await signIn()).token }))

test("a link waits for its room, and is forgotten if the user opens another screen meanwhile", async () => {
  renderRouter()
  await Navigation.reset("General")
  const unfollow = followLinks(api)
  const sync = (isSynced: boolean) => {
    api.synced = isSynced
    api.emitter.emit("onSynced", isSynced)
  }
  const wait = (link: string) => {
    sync(false)
    TabStorage.setItem(REFERRAL_LINK, URI_PREFIX + link)
  }
  const current = async () => (await Navigation.getCurrentRoute())?.routeName

  wait("room/blocked-users")
  expect(await current()).toBe("General")
  sync(true)
  await expect.poll(current).toBe("BlockedUsers")

  wait("room/blocked-users")
  await Navigation.navigate("HelpAndInformation")
  sync(true)
  await new Promise((resolve) => setTimeout(resolve, 200))
  expect(await current()).toBe("HelpAndInformation")
  unfollow()
})
