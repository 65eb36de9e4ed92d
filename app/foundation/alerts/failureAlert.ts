import { errorAlert } from "./errorAlert"

/**
 * Tells the user why an action failed. Says nothing about failures of the service itself (status
 * 500 and more), which are reported in one place for the whole application.
 */
export const failureAlert = (failure: unknown): void => {
  const status = (failure as Failure)?.response?.status
  if (!status || status < 500) errorAlert({ body: failureMessage(failure) })
}

/** What the service says, else what the failure itself says. */
export const failureMessage = (failure: unknown): string => {
  const { response, message } = (failure ?? {}) as NonNullable<Failure>
  return response?.data?.message ?? (message || "Unknown Error")
}

type Failure =
  | { message?: string; response?: { status?: number; data?: { message?: string } | null } }
  | null
  | undefined
