/*
 * Notifies the devices of the given accounts about one message. Devices without a subscription and
 * viewers who don't want the message are skipped; for the others a text is built and handed to the
 * push service of the browser. Deliveries run side by side and nobody waits for them, so a failure
 * is only announced and doesn't hold up the other devices.
 */
import { generateRequestDetails } from "web-push"
import { MESSAGE_USER_TYPES } from "../../app/foundation/constants/enums.ts"
import type { Service } from "../service.ts"
import type { Account, Device, Message, Room } from "../store/records.ts"
import { describePush } from "./describePush.ts"

/** Sends a new message to the devices of these accounts, also where the client is closed. */
export const pushMessage = (
  service: Service,
  room: Room,
  message: Message,
  accountIds: readonly number[],
): void => {
  const { store, announce } = service
  for (const device of store.devices.values()) {
    const viewer = store.accounts.get(device.accountId)
    if (!device.pushToken || !viewer || !accountIds.includes(viewer.id)) continue
    if (!isWanted(viewer, message)) continue
    // Built anew for each device, because the names in the text depend on who reads it.
    const text = JSON.stringify(describePush(store, viewer, room, message))
    // The `catch` is needed because nothing awaits this promise. `deliver` is async, so even a
    // subscription that is not valid JSON ends up here instead of stopping the loop.
    deliver(service, device, text).catch((reason) =>
      announce(`  A push message could not be delivered: ${reason}`),
    )
  }
}

const isWanted = (viewer: Account, message: Message): boolean =>
  message.creatorId !== viewer.id &&
  !message.isComment &&
  MESSAGE_USER_TYPES.includes(message.type) &&
  !viewer.mutedRooms.has(message.roomId) &&
  !viewer.mutedTopics.has(message.topicId) &&
  !viewer.unfollowedTopics.has(message.topicId) &&
  !viewer.mutedUsers.has(message.creatorId)

const deliver = async ({ pushKeys }: Service, device: Device, text: string): Promise<void> => {
  const subscription = JSON.parse(device.pushToken ?? "")
  // This only encrypts the text for the subscription and signs the request; `fetch` sends it.
  const { endpoint, method, headers, body } = generateRequestDetails(subscription, text, {
    vapidDetails: { subject: "mailto:support@pelno.localhost", ...pushKeys },
    urgency: "high",
  })
  // `fetch` rejects on network failures but not on error statuses, so these are checked below.
  const reply = await fetch(endpoint, {
    method,
    headers: headers as Record<string, string>,
    body: new Uint8Array(body ?? []),
  })
  // The browser has ended the subscription.
  if (reply.status === 404 || reply.status === 410) device.pushToken = undefined
  else if (!reply.ok) throw new Error(`The push server answered ${reply.status}`)
}
