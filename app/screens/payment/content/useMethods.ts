import { useApi } from "@/data/hooks"
import { PaymentType } from "@/foundation"
import { isIOS } from "@/platform/device"
import { useIsConnected } from "@/platform/network"
import { CardProvider } from "@/platform/payments"
import type { IconProps } from "@/ui"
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

/** The ways in which the user can pay. Undefined until they are loaded. */
export const useMethods = ({ paymentType, room }: Purchase): PaymentMethodEntry[] | undefined => {
  const getSavedCards = useApi("getSavedCards")
  const isSubscription = paymentType === PaymentType.Subscription
  // The cards can't be loaded without a connection, so try again when there is one.
  const isConnected = useIsConnected()
  const [cards, failure] = useAsync(async () => {
    const selection = { roomId: room.id, isSubscription, includeSetupIntents: isSubscription }
    return (await getSavedCards(selection)).cards
  }, [isConnected])
  const [hasWallet] = useAsync(CardProvider.hasWallet)
  // If the wallet appeared later, it would move the card that the user is about to press.
  if ((!cards && !failure) || hasWallet === undefined) return undefined
  const color = paymentType === PaymentType.AppointmentInvite ? "$primaryColor" : "$neutralColor"
  return [
    ...(hasWallet ? [isIOS ? APPLE_PAY : GOOGLE_PAY] : []),
    ...(cards ?? []).map(describeCard),
    { type: "Card", name: texts.creditCard(), icon: "credit-card", size: 28, color },
  ]
}

const GOOGLE_PAY = { type: "GooglePay", name: "Google Pay", icon: "google-pay", size: 60 } as const
const APPLE_PAY = { type: "ApplePay", name: "Apple Pay", icon: "apple-pay", size: 36 } as const

const describeCard = (card: SavedCardInfo): PaymentMethodEntry => ({
  type: "SavedCard",
  name: card.last4 ? `*${card.last4}` : (card.brand ?? ""),
  icon: getCardIcon(card.brand),
  size: 36,
  card,
})
