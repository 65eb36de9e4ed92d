/*
 * Collects the ways to pay in the order of the list: the wallet of the platform if there is one,
 * the saved cards, and the entry for a new card. The cards and the check for a wallet load
 * separately, and the result is empty until both have an answer. If the cards fail to load, the
 * other methods are still offered, with a `status` that allows another attempt.
 */
import { useReducer } from "react"
import { useApi } from "@/data/hooks"
import { failureMessage, PaymentType } from "@/foundation"
import { isIOS } from "@/platform/device"
import { CardProvider } from "@/platform/payments"
import type { IconProps, ListStatusProps } from "@/ui"
import { useAsync } from "@/ui/hooks"
import { getCardIcon } from "../card"
import { texts } from "../card/texts"
import type { Purchase } from "../purchase"

export type PaymentMethodEntry = {
  type: "GooglePay" | "ApplePay" | "SavedCard" | "Card"
  name: string
  icon: IconProps["name"]
  size: number
  color?: string
  /** Only for saved cards. */
  card?: SavedCardInfo
}

type SavedCardInfo = { id: string; last4?: string; brand?: string; setupIntent?: string }

/**
 * The ways in which the user can pay, and whether the saved cards are missing. The methods are
 * undefined until they are loaded.
 */
export const useMethods = ({
  paymentType,
  room,
}: Purchase): { methods?: PaymentMethodEntry[]; status?: ListStatusProps } => {
  const getSavedCards = useApi("getSavedCards")
  const isSubscription = paymentType === PaymentType.Subscription
  // Each `reload` raises the count, and the changed dependency makes `useAsync` load the cards
  // again.
  const [attempt, reload] = useReducer((count: number) => count + 1, 0)
  const [cards, failure, isLoading] = useAsync(async () => {
    // Setup intents matter only for subscriptions: `choose` turns them into `hasPaymentMethod`,
    // with which `subscribe` skips the setup of the card.
    const selection = { roomId: room.id, isSubscription, includeSetupIntents: isSubscription }
    return (await getSavedCards(selection)).cards
  }, [attempt])
  const [hasWallet] = useAsync(CardProvider.hasWallet)
  // If the wallet appeared later, it would move the card that the user is about to press.
  if ((!cards && !failure) || hasWallet === undefined) return {}
  const color = paymentType === PaymentType.AppointmentInvite ? "$primaryColor" : "$neutralColor"
  const methods: PaymentMethodEntry[] = [
    ...(hasWallet ? [isIOS ? APPLE_PAY : GOOGLE_PAY] : []),
    ...(cards ?? []).map(describeCard),
    { type: "Card", name: texts.creditCard(), icon: "credit-card", size: 28, color },
  ]
  return {
    methods,
    status: cards ? undefined : { isLoading, error: failureMessage(failure), onReload: reload },
  }
}

const GOOGLE_PAY = { type: "GooglePay", name: "Google Pay", icon: "google-pay", size: 60 } as const
const APPLE_PAY = { type: "ApplePay", name: "Apple Pay", icon: "apple-pay", size: 36 } as const

/**
 * A card whose `last4` is 4242 is named `*4242`. Without these digits, the brand is the name.
 */
const describeCard = (card: SavedCardInfo): PaymentMethodEntry => ({
  type: "SavedCard",
  name: card.last4 ? `*${card.last4}` : (card.brand ?? ""),
  icon: getCardIcon(card.brand),
  size: 36,
  card,
})
