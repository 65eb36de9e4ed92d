import { combineClasses } from "@/foundation"
import { TopicChanges } from "./TopicChanges"
import { TopicQueries } from "./TopicQueries"
import { TopicSynchronisation } from "./TopicSynchronisation"

/** Reading and changing topics. */
export const TopicsMethods = combineClasses([TopicQueries, TopicChanges, TopicSynchronisation])
