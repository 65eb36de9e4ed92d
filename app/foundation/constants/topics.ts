/**
 * The pseudo-topics of every room, for all events and for the shop. The service doesn't know these
 * ids.
 */
export const DEFAULT_TOPIC_ID = "__general__"
export const SHOP_TOPIC_ID = "__shop__"
export const SERVICE_TOPIC_IDS: readonly string[] = [DEFAULT_TOPIC_ID, SHOP_TOPIC_ID]

/** The entry "Create a topic" at the end of a list of topics. */
export const CREATE_TOPIC_ID = "__create_topic__"

/** The general topic's stored name. */
export const GENERAL_TOPIC_NAME = "General"

export const InactiveTopicType = { UNFOLLOWED: "UNFOLLOWED", DELETED: "DELETED" } as const
export type InactiveTopicType = (typeof InactiveTopicType)[keyof typeof InactiveTopicType]

/** Which topics of a room to list. */
export const TopicsType = { ACTIVE: 0, INACTIVE: 1, ALL: 2 } as const
export type TopicsType = (typeof TopicsType)[keyof typeof TopicsType]
