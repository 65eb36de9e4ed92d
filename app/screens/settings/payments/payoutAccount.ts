import { Api } from "@/data/services"
import { HttpError } from "@/platform/http"

/** "NEW": the provider still needs data. "NOT_FOUND": there has never been an account. */
export type PayoutAccountState = "NEW" | "ACTIVE" | "DISCONNECTED" | "NOT_FOUND"

export const fetchAccountState = async (): Promise<PayoutAccountState> => {
  try {
    const { data } = await Api.getInstance().isAccountActive()
    return (data || "NOT_FOUND") as PayoutAccountState
  } catch (error) {
    if (isNotFound(error)) return "NOT_FOUND"
    throw error
  }
}

/** Creates the account if there is none. Returns the page where its owner enters their data. */
export const fetchOnboardingPage = async (): Promise<string | undefined> => {
  const api = Api.getInstance()
  const account = await api.createStandartAccount()
  if (!account.data?.providerAccountId) return undefined
  return (await api.getAccountLinks({ type: "ACCOUNT_ONBOARDING" })).data?.url
}

export const disconnectAccount = async (): Promise<void> => {
  try {
    await Api.getInstance().disconnectStripeAccount()
  } catch (error) {
    if (!isNotFound(error)) throw error
  }
}

/** The service refuses to change the account while members pay for subscriptions. */
export const hasActiveSubscriptions = (error: unknown): boolean =>
  error instanceof HttpError && error.response?.data?.message === "Active subscriptions exists"

const isNotFound = (error: unknown) => error instanceof HttpError && error.response?.status === 404
