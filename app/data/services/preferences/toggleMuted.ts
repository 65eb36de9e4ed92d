import type { HttpResponse } from "@/platform/http"
import type { Api } from "../Api"
import { changeAtOnce } from "../changeAtOnce"

/** Turns the notifications of a room, topic or user off, or on again. */
export const toggleMuted = (
  api: Api,
  table: keyof typeof TYPES,
  id: string,
): Promise<HttpResponse> => {
  const muted = !api.db.getById(table, id)?.muted
  return changeAtOnce(api, table, id, { muted }, () =>
    api.http.updateNotificationsPreferencesByType({ type: TYPES[table], id, flag: muted }),
  )
}

const TYPES = { Room: "rooms", Topic: "topics", User: "users" } as const
