/** Every room has these two. They stand for no particular topic: the service knows no such ids. */
export const DEFAULT_TOPIC_ID = "__general__"
export const SHOP_TOPIC_ID = "__shop__"
export const SERVICE_TOPIC_IDS: readonly string[] = [DEFAULT_TOPIC_ID, SHOP_TOPIC_ID]

/** The entry "create a topic" at the end of a list to choose from. */
export const CREATE_TOPIC_ID = "__create_topic__"

/** The general topic's stored name. */
export const GENERAL_TOPIC_NAME = "General"

export const InactiveTopicType = { UNFOLLOWED: "UNFOLLOWED", DELETED: "DELETED" } as const
export type InactiveTopicType = (typeof InactiveTopicType)[keyof typeof InactiveTopicType]

/** Which topics of a room to list. */
export const TopicsType = { ACTIVE: 0, INACTIVE: 1, ALL: 2 } as const
export type TopicsType = (typeof TopicsType)[keyof typeof TopicsType]
