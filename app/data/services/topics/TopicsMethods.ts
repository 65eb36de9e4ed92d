import { applyMixins } from "@/foundation"
import { TopicChanges } from "./TopicChanges"
import { TopicQueries } from "./TopicQueries"
import { TopicSynchronisation } from "./TopicSynchronisation"

/** All that happens to topics. */
// biome-ignore lint/suspicious/noUnsafeDeclarationMerging: `applyMixins` gives it the operations.
export class TopicsMethods {}

export interface TopicsMethods extends TopicQueries, TopicChanges, TopicSynchronisation {}

applyMixins(TopicsMethods, [TopicQueries, TopicChanges, TopicSynchronisation])
