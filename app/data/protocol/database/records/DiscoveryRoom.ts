import { integer, recordClass, text, textList } from "@/platform/database"

/** A public room to discover. Every fetch replaces them all. */
export class DiscoveryRoom extends recordClass("DiscoveryRoom", "id", {
  id: text(),
  name: text({ optional: true, indexed: true }),
  description: text({ optional: true, indexed: true }),
  image: text({ optional: true }),
  membersCount: integer({ default: 1 }),
  /** Its place in the list, which the service decides. */
  position: integer({ default: -1 }),
  /** Ids of its categories. */
  categories: textList(),
  /** Ids of the members that the viewer follows. */
  followings: textList({ nullElements: true }),
}) {}
