/*
 * Renders the payment sheet and connects the price, the list of methods, the card form and the
 * wallet. The price comes from `usePrice` if the user can choose the amount and from
 * `getFixedPrice` otherwise, and `usePaying` gets the same price that is shown. A press on a
 * method goes to `paying.choose`, which charges a saved card or opens a panel through `setPanel`;
 * that panel then calls `payWithCard` or `payWithWallet`. Whether a payment is running is looked
 * up by the key of the purchase rather than kept in the state of this component.
 */
import { useState } from "react"
import { View } from "react-native"
import { ActionMessageDropdown } from "@/chat-views/preview"
import { useGetMessageStatistic } from "@/data/hooks"
import {
  CARD_PROVIDER_ENDPOINT,
  common,
  DEFAULT_SELECTED_DONATE,
  getDefaultCurrency,
  MERCHANT_ID,
  PaymentType,
  STRIPE_PUBLIC_KEY,
} from "@/foundation"
import { isIOS } from "@/platform/device"
import { useIsConnected } from "@/platform/network"
import { CardProvider } from "@/platform/payments"
import { Loader, type StyleBlocks, Text, TipMessage, TypeTipMessage, useStyles } from "@/ui"
import { useUpdateEffect } from "@/ui/hooks"
import { Card } from "../card"
import { Header, usePrice } from "../header"
import { APPLE_PAY_BUTTONS } from "../paymentTypes"
import { describePlanCharges } from "../planCharges"
import { getFixedPrice, isGift, type Price, type Purchase } from "../purchase"
import { keyOf, useIsPaying } from "../runningPayments"
import { texts } from "../texts"
import { ApplePay, GooglePay } from "../wallet"
import { describeSummary } from "./describeSummary"
import { METHODS_HEIGHT, MethodList } from "./MethodList"
import { useMethods } from "./useMethods"
import { type Panel, type Sheet, usePaying } from "./usePaying"

// Runs when the module is loaded, so the provider is configured before a component here can ask it
// for a wallet or a card.
CardProvider.configure({
  endpoint: CARD_PROVIDER_ENDPOINT,
  publishableKey: STRIPE_PUBLIC_KEY,
  merchantId: MERCHANT_ID,
  cancelText: common.cancel,
})

/** Lets the user choose the amount and how to pay, and pays. */
export const Content = ({
  purchase,
  isReady,
  onHide,
  showMessage,
  onChangeTipMessage,
}: ContentProps) => {
  const [styles] = useStyles([blocks])
  const { paymentType, message, isUpdatePaymentMethod } = purchase
  const { data: statistic } = useGetMessageStatistic({ uuid: message?.uuid })
  const isConnected = useIsConnected()
  const { methods, status } = useMethods(purchase)
  // While this is undefined, the list of methods is shown. Otherwise, the card form or the wallet
  // takes its place until `closePanel`.
  const [panel, setPanel] = useState<Panel>()
  // The key of the row that was pressed last. It isn't cleared after a payment, so it counts as
  // loading only together with `isPaying`.
  const [pressed, setPressed] = useState<string>()
  const closePanel = () => setPanel(undefined)

  const isTip = paymentType === PaymentType.PaidLike
  const canChooseAmount = isGift(paymentType)
  // Hooks can't be called conditionally, so this runs for fixed prices too, but its amount is used
  // only if `canChooseAmount` is true. Tips start with a preselected amount, other purchases with
  // an empty one.
  const gift = usePrice({
    donate: isTip ? DEFAULT_SELECTED_DONATE : "",
    currency: getDefaultCurrency(),
  })
  // Stays as it was when the sheet opened, until the user learns that it has changed.
  const [fixedPrice, setFixedPrice] = useState(() => getFixedPrice(purchase))
  const price: Price = canChooseAmount
    ? { amount: gift.donate, currency: gift.currency }
    : fixedPrice
  // If there are charges, the header shows `charges.now` instead of `price.amount`. What is passed
  // to `usePaying` is still the whole `price`.
  const { charges } = price
  // A chosen amount has to be confirmed before the summary, the methods and the panels appear. A
  // fixed price has nothing to confirm, so they can appear at once.
  const isAmountShown = !canChooseAmount || gift.showPaymentButton
  // An error was about the old amount.
  useUpdateEffect(() => onChangeTipMessage(), [gift.donate, gift.currency])

  const isPaying = useIsPaying(keyOf(purchase))
  const paying = usePaying(purchase, price, {
    openPanel: setPanel,
    showMessage,
    onChangeTipMessage,
    onChangePrice: setFixedPrice,
  })
  const wallet = {
    isOpen: isAmountShown && panel === "Wallet",
    onBack: closePanel,
    isBusy: isPaying,
    onPressPaymentMethod: paying.payWithWallet,
  }
  // A sheet that was opened again during a payment can't tell which method is being charged.
  const canChoose = methods && isReady && (pressed || !isPaying)
  return (
    <>
      <TipMessage isVisible={!isConnected} type={TypeTipMessage.Network} />
      <ActionMessageDropdown
        {...describeSummary(purchase, price, statistic?.isDonated ?? false)}
        isVisible={isAmountShown}
        isFixed={false}
        iconSize={24}
        isBlurAttachment={paymentType === PaymentType.PayPerPost}
        onClose={onHide}
      />
      {!isUpdatePaymentMethod && (
        <Header
          {...gift}
          type={paymentType}
          donate={charges ? String(charges.now) : price.amount}
          currency={price.currency}
          showPaymentButton={isAmountShown}
          disabledDonate={isPaying}
          onHide={onHide}
        />
      )}
      {charges && (
        <Text style={[styles.charges, isUpdatePaymentMethod && styles.alone]}>
          {describePlanCharges(charges, price.currency)}
        </Text>
      )}
      <Card
        isOpen={isAmountShown && panel === "Card"}
        paymentType={paymentType}
        payTitle={choosePayTitle(price, isUpdatePaymentMethod)}
        onBack={closePanel}
        isBusy={isPaying}
        onPaymentProcess={paying.payWithCard}
      />
      {isIOS ? (
        <ApplePay {...wallet} type={APPLE_PAY_BUTTONS[paymentType]} />
      ) : (
        <GooglePay {...wallet} />
      )}
      {isAmountShown && !panel && (
        <View style={styles.methods}>
          {canChoose ? (
            <MethodList
              methods={methods}
              status={status}
              loading={isPaying ? pressed : undefined}
              isDisabled={isPaying}
              onPress={(method, key) => {
                // Must be set along with the start of the payment. Without a pressed key,
                // `canChoose` would turn false as soon as `isPaying` is true, and a single loader
                // would replace the list instead of the one in the row.
                setPressed(key)
                paying.choose(method)
              }}
            />
          ) : (
            <Loader />
          )}
        </View>
      )}
    </>
  )
}

type ContentProps = {
  purchase: Purchase
  /** Earlier payments are settled, so the user can't pay for the same thing twice. */
  isReady: boolean
  /** Closes the sheet. */
  onHide: () => void
} & Pick<Sheet, "showMessage" | "onChangeTipMessage">

/**
 * The title follows what is due now. Without `charges`, or with a `charges.now` of 5, it is the
 * one for paying, even if the payment method is being updated. With a `charges.now` of 0, it is
 * the one for saving during an update and for subscribing otherwise.
 */
const choosePayTitle = ({ charges }: Price, isUpdatePaymentMethod = false): string => {
  if (!charges || charges.now) return texts.pay()
  return isUpdatePaymentMethod ? common.save() : texts.subscribe()
}

/**
 * The area of the methods is 130 high, which is 2.5 rows of 52, and it may shrink if the sheet has
 * less room.
 */
const blocks = {
  charges: {
    paddingBottom: 10,
    paddingHorizontal: 16,
    color: "$secondaryColor",
    fontSize: "$smallUpFontSize",
  },
  alone: { paddingTop: 10 },
  // The same height for any number of cards. Otherwise, the amounts above would move when the cards
  // arrive, and the user might press the wrong one.
  methods: { height: METHODS_HEIGHT, flexShrink: 1, justifyContent: "center" },
} satisfies StyleBlocks
