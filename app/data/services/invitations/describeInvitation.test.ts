import { expect, test } from "vitest"
import { RoomType } from "@/foundation"
import { describeInvitation } from "./describeInvitation"

const { GROUP, CHANNEL, DIRECT } = RoomType

test.each([
  [GROUP, true, null, "Soup", "Ann invites you to join Soup"],
  [CHANNEL, false, null, "Soup", "Ann invites you to join closed Soup"],
  [GROUP, true, "spices", "Soup#spices", "Ann invites you to #spices in Soup"],
  [DIRECT, true, null, "Soup", ""],
])("%s, open: %s, topic: %s", (type, opened, topicName, title, body) => {
  const invitation = { name: "Soup", type, opened, topicName }
  expect(describeInvitation(invitation, "Ann")).toEqual({ title, body })
})
