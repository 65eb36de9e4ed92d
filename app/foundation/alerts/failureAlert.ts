import { ignoreUnreachable } from "@/platform/analytics"
import { HttpError, isCanceled } from "@/platform/http"
import { common } from "../texts/common"
import { errors } from "../texts/errors"
import { errorAlert } from "./errorAlert"

/** The status of all replies during maintenance. A screen about it then replaces the client. */
export const STATUS_MAINTENANCE = 521

/**
 * Tells the user why an action failed, unless the maintenance screen already does. Requests are canceled
 * when the session ends. An alert would then seem to say that the log-out has failed.
 */
export const failureAlert = (failure: unknown, title?: string): void => {
  const status = (failure as Failure)?.response?.status
  if (status === STATUS_MAINTENANCE || isCanceled(failure)) return
  errorAlert({ title, body: failureMessage(failure) })
  // The user only learns that something went wrong.
  if (failure instanceof TypeError) reportWanted(failure)
}

/** Tells the user why a file that they have chosen can't be used. */
export const fileAlert = (failure: unknown): void => {
  const isFull = (failure as Error).name === "QuotaExceededError"
  errorAlert({ body: isFull ? common.noSpace() : common.errorOpenFile() })
}

const reportWanted = ignoreUnreachable("do what the user wanted")

/**
 * Only for requests that load something, which the client repeats when it is online. Until then, the
 * user isn't disturbed.
 */
export const alertReply = (failure: unknown): void => {
  if ((failure as Failure)?.response) failureAlert(failure)
  else reportWanted(failure)
}

/** Tells the user why a switch moves back. Rejects like the request, so that the switch does that. */
export const alertFailure = async (request: Promise<unknown>): Promise<void> => {
  try {
    await request
  } catch (failure) {
    failureAlert(failure)
    throw failure
  }
}

/**
 * The message of the service or, without a reply, that of the error. Errors of the network, of the
 * service itself and of the browser (`TypeError`, for instance if a part of the client can't be
 * downloaded, and `DOMException`) get a translated text, because their own message is technical
 * English.
 */
export const failureMessage = (failure: unknown): string => {
  const { response, message } = (failure ?? {}) as NonNullable<Failure>
  if (Number(response?.status) >= 500) return errors.somethingWentWrong()
  const isTechnical = [HttpError, TypeError, DOMException].some((type) => failure instanceof type)
  const own = isTechnical ? errors.somethingWentWrong() : message
  return response?.data?.message ?? (own || "Unknown Error")
}

type Failure =
  | { message?: string; response?: { status?: number; data?: { message?: string } | null } }
  | null
  | undefined
