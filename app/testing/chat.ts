import type { Room, ShownTopic, User } from "@/data/protocol"
import { PaymentRule, RoomSize, RoomType } from "@/foundation"

/** For tests: a topic in a small, open group of "ann", seen by "me", who is a plain member. */
export const describeChat = (room: Partial<Room> = {}, topic: Partial<ShownTopic> = {}) => ({
  room: {
    id: "room",
    type: RoomType.GROUP,
    creatorId: "ann",
    admins: [] as string[],
    assistants: [] as string[],
    banned: [] as string[],
    members: ["ann", "ben", "me"],
    isPeeked: false,
    opened: true,
    size: RoomSize.SMALL,
    paymentRule: PaymentRule.FREE,
    subscribers: [] as string[],
    isTopicCreationRestricted: false,
    donationsOn: true,
    paidLikesOn: false,
    ...room,
  } as Room,
  topic: { id: "topic", ...topic } as ShownTopic,
  viewer: { id: "me" } as User,
})
