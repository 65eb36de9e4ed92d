import { HttpError } from "@/platform/http"
import { inTurn } from "@/platform/storage"
import type { Api } from "./Api"

/**
 * Sends one change after the other. Those that still wait when the session ends are canceled like the
 * running requests, because they would be made in the next account.
 */
export const sendInTurn = <Reply>(
  { db }: Api,
  name: string,
  send: () => Promise<Reply>,
): Promise<Reply> =>
  inTurn(name, async () => {
    if (!db.connected) throw new HttpError("canceled")
    return send()
  })
