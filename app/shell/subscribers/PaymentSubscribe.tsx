/*
 * Collects a receipt from every onPaid event and shows each as a card in a banner. A card reports
 * its receipt as seen and then removes itself on timers that run only while the app is active, or
 * does both at once when it is closed by hand. Separately, interrupted payments are settled
 * whenever the data becomes synced.
 */
import { useEffect, useState } from "react"
import { useApi, useSynced } from "@/data/hooks"
import { Api, type Receipt } from "@/data/services"
import { common, hapticTrigger } from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import { Banner } from "@/platform/dialogs"
import { AnimatedView, Icon, type StyleBlocks, Text, useStyles } from "@/ui"
import { useAppState, useLatest } from "@/ui/hooks"

/** Tells the user about each payment that was made, whatever screen is open. */
export const PaymentSubscribe = () => {
  const [receipts, setReceipts] = useState<readonly Receipt[]>([])
  useEffect(() => {
    const add = (receipt: Receipt) => setReceipts((others) => [...others, receipt])
    return Api.getInstance().emitter.addListener("onPaid", add).remove
  }, [])
  useInterruptedPayments()
  // Compares by identity, so the card must hand back the very object that is in the list.
  const hide = (seen: Receipt) => setReceipts((all) => all.filter((one) => one !== seen))
  return (
    <Banner>
      {receipts.length > 0 &&
        receipts.map((receipt) => (
          <ReceiptCard key={receipt.id} receipt={receipt} onHide={() => hide(receipt)} />
        ))}
    </Banner>
  )
}

/** Learns how payments have ended that were interrupted by a restart or a lost connection. */
const useInterruptedPayments = () => {
  const settle = useApi("settleInterruptedPayments")
  const isSynced = useSynced()
  useEffect(() => {
    if (isSynced) settle().catch(ignoreUnreachable("settle interrupted payments"))
  }, [isSynced, settle])
}

const ReceiptCard = ({ receipt, onHide }: { receipt: Receipt; onHide: () => void }) => {
  const [styles] = useStyles([blocks])
  const isVisible = useAppState() === "active"
  // The parent passes a new onHide on every render. Read through this ref, it doesn't restart the
  // timers when another receipt arrives.
  const latest = useLatest({ ...receipt, onHide })
  useEffect(() => {
    if (!isVisible) return
    hapticTrigger()
    // Both timers start from zero on each return. A card hidden after 5 s has already called
    // onSeen at 1 s; on return it calls it again after 1 s, and stays for the full 8 s.
    const timers = [
      setTimeout(() => latest.current.onSeen(), TIME_TO_NOTICE),
      setTimeout(() => latest.current.onHide(), TIME_TO_READ),
    ]
    return () => timers.forEach(clearTimeout)
  }, [isVisible, latest])
  const close = () => {
    // The card may be closed within the first second, before the timer has reported the receipt as
    // seen.
    receipt.onSeen()
    onHide()
  }
  return (
    <AnimatedView animation="fadeInDown" duration={300} style={styles.card}>
      <Icon name="check-success" size={22} color="$successColor" />
      <Text style={styles.text}>{receipt.text}</Text>
      <Icon
        name="cross-bold"
        color="$neutralColor"
        accessibilityLabel={common.close()}
        onPress={close}
      />
    </AnimatedView>
  )
}

/** In ms, while the page is visible. If the client is closed earlier, the receipt is shown again. */
const TIME_TO_NOTICE = 1000
const TIME_TO_READ = 8000

const blocks = {
  card: {
    flexDirection: "row",
    alignItems: "center",
    gap: 10,
    paddingVertical: 12,
    paddingHorizontal: 14,
    borderRadius: 12,
    backgroundColor: "$lightColor",
    boxShadow: "0 2px 16px rgba(0, 18, 33, .24)",
  },
  text: {
    flex: 1,
    minWidth: 0,
    color: "$secondaryColor",
    fontSize: "$smallUpFontSize",
    lineHeight: 19,
  },
} satisfies StyleBlocks
