import type { HttpClient } from "@/data/protocol"
import type { Api } from "../Api"
import { changeAtOnce } from "../changeAtOnce"

/** Turns the notifications of a room, topic or user off, or on again. */
export const toggleMuted = (
  { db, http }: Api,
  table: keyof typeof TYPES,
  id: string,
): ReturnType<HttpClient["updateNotificationsPreferencesByType"]> => {
  const muted = !db.getById(table, id)?.muted
  return changeAtOnce(db, table, id, { muted }, () =>
    http.updateNotificationsPreferencesByType({ type: TYPES[table], id, flag: muted }),
  )
}

const TYPES = { Room: "rooms", Topic: "topics", User: "users" } as const
