/*
 * Shows whether a payout account is connected and lets the user connect, review or disconnect it.
 * The state is read from the service on mounting, when the sync status changes, after a
 * disconnection and when the user comes back from the provider's page. Requests run through
 * useApiWithState, which hands failures back as values. A refusal because of active subscriptions
 * becomes a warning on the screen, while other failures of an action open an alert.
 */
import { useCallback, useEffect, useState } from "react"
import { useApiWithState, useSynced } from "@/data/hooks"
import { common, failureAlert, failureMessage } from "@/foundation"
import { showAlert } from "@/platform/dialogs"
import { openPageLater } from "@/platform/links"
import { useIsFocused } from "@/platform/navigation"
import {
  AnimatedView,
  Button,
  type ButtonProps,
  ListStatus,
  SettingsScreen,
  type StyleBlocks,
  Text,
  TipMessage,
  TypeTipMessage,
  useStyles,
} from "@/ui"
import { useAppState } from "@/ui/hooks"
import {
  disconnectAccount,
  fetchAccountState,
  fetchOnboardingPage,
  hasActiveSubscriptions,
  type PayoutAccountState,
} from "./payoutAccount"
import { texts } from "./texts"

/** The account that the user's earnings are paid out to. */
export const SettingsPaymentSectionScreen = () => {
  const [styles] = useStyles([blocks])
  // Undefined until the first successful read, and the text and buttons stay hidden until then. An
  // account that does not exist is "NOT_FOUND", not undefined.
  const [state, setState] = useState<PayoutAccountState>()
  // Nothing here sets this back to false, so after a refusal the buttons stay disabled until the
  // screen is mounted anew.
  const [isRefused, setRefused] = useState(false)
  const [fetchState, isLoading, loadFailure] = useApiWithState(fetchAccountState)
  const [findPage, isConnecting] = useApiWithState(fetchOnboardingPage)
  const [disconnect, isDisconnecting] = useApiWithState(disconnectAccount)

  // A failed read leaves the last known state in place, so the buttons remain usable below the
  // error message.
  const refresh = useCallback(async () => {
    const [next] = await fetchState()
    if (next) setState(next)
  }, [fetchState])
  const isSynced = useSynced()
  // biome-ignore lint/correctness/useExhaustiveDependencies: loads again after each reconnection
  useEffect(() => void refresh(), [refresh, isSynced])

  // True from the opening of the provider's page until the state has been asked for again.
  const [hasReturned, setReturned] = useState(false)
  // Some pages seem closed as soon as they open. The user has returned when they see this screen.
  const isFocused = useIsFocused()
  // Both are needed: the app can be active while another screen covers this one.
  const isSeen = useAppState() === "active" && isFocused
  // Runs again when isSeen changes, so a page that hides the app delays the read until the user is
  // back. Clearing the flag first gives one read for one visit; otherwise each later return to the
  // app would cause another.
  useEffect(() => {
    if (!hasReturned || !isSeen) return
    setReturned(false)
    refresh()
  }, [hasReturned, isSeen, refresh])

  const explain = (failure: unknown) => {
    if (hasActiveSubscriptions(failure)) setRefused(true)
    else failureAlert(failure)
  }
  // The address is fetched inside the callback of openPageLater. When that fails, the reason is
  // shown and the callback returns undefined in place of an address. The flag is set only if
  // openPageLater gives a result.
  const connect = async () => {
    const result = await openPageLater(async () => {
      const [page, failure] = await findPage()
      if (failure) explain(failure)
      return page
    })
    if (result) setReturned(true)
  }
  const askToDisconnect = () =>
    showAlert({
      title: texts.disconnectStripeAccount(),
      buttons: [
        { label: common.cancel(), role: "cancel" },
        {
          label: common.yes(),
          role: "destructive",
          // disconnectAccount treats a 404 as success, so disconnecting an account that is already
          // gone also ends in a refresh.
          onPress: async () => {
            const [, failure] = await disconnect()
            if (failure) explain(failure)
            else refresh()
          },
        },
      ],
    })

  // "NEW", "DISCONNECTED" and "NOT_FOUND" all lead to the offer to connect.
  const isConnected = state === "ACTIVE"
  // A button that is busy itself is not passed as disabled, only as loading. While connecting, the
  // first button gets true && false, so false, and the disconnect button gets true.
  const disabled = isRefused || isConnecting || isDisconnecting
  return (
    <SettingsScreen title={texts.headline()} testID="settings_payment_section" loading={isLoading}>
      <TipMessage
        isVisible={isRefused}
        isSlideDown
        delay={100}
        type={TypeTipMessage.Warning}
        message={texts.activeSubscriptions()}
      />
      <AnimatedView animation="fadeInDown" duration={400} style={styles.content}>
        {Boolean(loadFailure) && (
          <ListStatus error={failureMessage(loadFailure)} onReload={refresh} />
        )}
        {state && (
          <>
            <Text style={styles.state}>
              {isConnected ? texts.connectedWithStripe() : texts.connectToStripe()}
            </Text>
            <ActionButton
              color="primary"
              title={isConnected ? texts.reviewData() : texts.connectWithStripe()}
              loading={isConnecting}
              disabled={disabled && !isConnecting}
              onPress={connect}
            />
            {isConnected && (
              <ActionButton
                color="secondary"
                title={texts.disconnectStripeAccount()}
                loading={isDisconnecting}
                disabled={disabled && !isDisconnecting}
                onPress={askToDisconnect}
              />
            )}
          </>
        )}
      </AnimatedView>
    </SettingsScreen>
  )
}

/**
 * Both styles follow the spread, so a caller can't override them.
 */
const ActionButton = (props: ButtonProps) => (
  <Button {...props} buttonStyle={blocks.button} titleStyle={blocks.buttonTitle} />
)

const blocks = {
  content: { gap: 16, paddingVertical: 16, paddingHorizontal: 16 },
  state: { color: "$darkColor", fontSize: "$middleFontSize", textAlign: "center" },
  button: { minHeight: 50 },
  buttonTitle: { textTransform: "uppercase" },
} satisfies StyleBlocks
