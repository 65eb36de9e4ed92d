/*
 * Checks in a browser that the return from a payment ends in the room that was paid for. The
 * payment route must replace itself, so that going back skips it.
 */
import { beforeAll, expect, test } from "vitest"
import { Api } from "@/data/services"
import { whenSynced } from "@/data/services/testSession"
import { Navigation } from "@/platform/navigation"
import { renderRouter } from "@/shell/testRouter"
import { signIn } from "@/testing/localService"

const api = Api.getInstance()
beforeAll(async () => {
  await api.initSession({ token: (await signIn("Ann")).token })
  await whenSynced(api)
})

test("after a payment, the room opens, and back leads to the list of rooms", async () => {
  // Needs a synced session, because the topic is taken from the local database.
  const { id: topicId, roomId } = api.db.getCollection("Topic").at(0)!
  renderRouter()
  await Navigation.reset("General")
  const payment = { roomId, topicId, paymentType: "donate", paymentResponse: "success" }
  await Navigation.navigate("PaymentDonate", payment)
  // Polls because the redirect happens in an effect after the payment screen has mounted.
  await expect
    .poll(Navigation.getCurrentRoute)
    .toMatchObject({ routeName: "RoomChat", params: { roomId, topicId } })
  await Navigation.back()
  expect((await Navigation.getCurrentRoute())?.routeName).toBe("General")
})
