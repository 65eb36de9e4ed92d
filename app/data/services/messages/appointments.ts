/*
 * Gathers the chain and appointment ids of a batch of messages in sets, so that repeated ones are
 * looked up once, and starts the lookups without waiting for them.
 */
import { MessageState } from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import type { Api } from "../Api"
import type { ReceivedMessage } from "./types"

/** Fetches missing appointments that are mentioned in messages. Runs in the background. */
export const fetchAppointments = (api: Api, messages: readonly ReceivedMessage[]): void => {
  const chains = new Set<string>()
  const ids = new Set<string>()
  for (const { state, content } of messages) {
    if (state === MessageState.REMOVED || !content?.appointmentId) continue
    // The chain wins: three messages of one chain cause one lookup by `chainId`, none by `id`.
    if (content.chainId) chains.add(content.chainId)
    else ids.add(content.appointmentId)
  }
  for (const chainId of chains) fetchAppointment(api, { chainId })
  for (const id of ids) fetchAppointment(api, { id })
}

const fetchAppointment = async (api: Api, appointment: { id?: string; chainId?: string }) => {
  const [stored, fetch] = api.getAppointment(appointment)
  // Nobody awaits this, so a failed request has to be handled here.
  if (!stored) await fetch?.().catch(ignoreUnreachable("fetch an appointment"))
}
