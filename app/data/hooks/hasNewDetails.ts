import type { Room, Topic, User } from "@/data/protocol"
import type { RecordChange } from "@/platform/database"

/**
 * For components that show a room, a topic or a user: renders again after every change, except for
 * the fields below. They change with almost every message or synchronisation.
 */
export const hasNewDetails = ({ deleted, changedProperties }: RecordChange): boolean =>
  deleted || changedProperties.some((field) => !FREQUENT.has(field))

const FREQUENT = new Set<string>([
  "modified",
  "lastActivity",
  "lastMessage",
  "lastSeen",
  "metaSynced",
  "peopleSynced",
  "productsSynced",
  "readUuid",
  "synced",
  "syncedAccess",
] satisfies (keyof Room | keyof Topic | keyof User)[])
