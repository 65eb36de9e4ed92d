import { noop, STORAGE_KEY_LOGGED_OUT } from "@/foundation"
import { isUnanswered, TIME_TO_ANSWER, within } from "@/platform/http"
import { inTurn, SecureStorage } from "@/platform/storage"
import type { Api } from "../Api"
import { createClient } from "./reach"

/**
 * Ends the notifications of accounts that were logged out on this device. The tokens stay stored
 * until the service has answered, because the user can log out without a connection.
 */
export const endNotifications = (api: Api, tokens: readonly string[] = []): Promise<void> =>
  inTurn(STORAGE_KEY_LOGGED_OUT, async () => {
    const stored = await SecureStorage.getItem(STORAGE_KEY_LOGGED_OUT)
    const signedIn = Object.values(await api.getStoredAccountsMapper())
    const waiting: string[] = [...(stored ? JSON.parse(stored) : []), ...tokens]
    const ended = waiting.filter((token) => !signedIn.includes(token))
    if (!waiting.length) return
    await store(ended)
    const failures = await Promise.all(ended.map((token) => request(api, token)))
    await store(ended.filter((_, index) => isUnanswered(failures[index])))
  })

const store = (tokens: readonly string[]): Promise<void> =>
  tokens.length
    ? SecureStorage.setItem(STORAGE_KEY_LOGGED_OUT, JSON.stringify(tokens))
    : SecureStorage.removeItem(STORAGE_KEY_LOGGED_OUT)

/** Resolves with the error if the request fails. */
const request = (api: Api, token: string): Promise<unknown> =>
  within(TIME_TO_ANSWER, createClient(api, `Basic ${token}`).unSubscribeNotifications()).then(
    noop,
    (error) => error,
  )
