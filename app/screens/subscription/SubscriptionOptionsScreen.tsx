/*
 * Brings together the plans of a room, the viewer's own subscription and the payment sheet.
 * `useOwnSubscription` supplies the first two, and the screen derives from them which plans can be
 * chosen and whether paying is possible. A successful payment runs through `finish`, which closes
 * the sheet and then synchronises, refreshes or navigates. Cancelling has its own path: a
 * confirmation, the request, an immediate update of the screen and a refresh.
 */
import { useEffect, useState } from "react"
import { hasNewDetails, useApi, useApiWithState, useGetRoom, useGetViewer } from "@/data/hooks"
import type { ProductPrice } from "@/data/protocol"
import {
  common,
  failureAlert,
  failureMessage,
  getMessageIdFromUUID,
  hapticTrigger,
  PaymentRule,
  PaymentType,
  SubscriptionPlanState,
} from "@/foundation"
import { showAlert } from "@/platform/dialogs"
import { Navigation, useRouteParameters } from "@/platform/navigation"
import { Payment, type PaymentProps, type PaymentResult } from "@/screens/payment"
import {
  AnimatedView,
  FloatingBanner,
  LinkRow,
  ListStatus,
  SettingsScreen,
  SettingsSection,
  StickedButtons,
  TypeTipMessage,
  useBanner,
} from "@/ui"
import { describeDay, describePlan } from "./describePlan"
import { PlanList } from "./PlanList"
import { Status } from "./Status"
import { texts } from "./texts"
import { useOwnSubscription } from "./useOwnSubscription"

/** The user chooses, changes, pays and cancels their subscription to a room. */
export const SubscriptionOptionsScreen = () => {
  const { roomId } = useRouteParameters("SubscriptionOptions")
  const { data: room } = useGetRoom({ id: roomId }, hasNewDetails)
  const { data: viewer } = useGetViewer()
  const isSubscriber = Boolean(viewer && room?.subscribers.includes(viewer.id))
  // An unknown room counts as having plans, so the screen isn't left before the room has loaded.
  const hasPlans = !room || room.paymentRule === PaymentRule.SUBSCRIPTION
  const own = useOwnSubscription(roomId, isSubscriber)
  const { offer, subscription, refresh, isLoadingOwn, canPay } = own
  // Subscribers must be able to cancel even if the room has no subscriptions any more.
  const isUseless = !hasPlans && canPay && !subscription
  // `leave` checks the route first, so a late run can't close another screen.
  useEffect(() => {
    if (isUseless) leave(roomId)
  }, [isUseless, roomId])

  // The name of a closed room that the viewer has lost is unknown.
  const roomName = room?.name ?? subscription?.currentPlan?.product.name ?? ""
  const { isRenewed = false, isIncomplete = false, currentPlan, futurePlan } = subscription ?? {}
  const plans = offer?.prices ?? []
  // A cancelled subscription isn't renewed, so its plan doesn't count as current and can be chosen
  // again. `PlanList` locks a plan by the same condition.
  const isCurrent = ({ id }: { id: string }) => isRenewed && id === subscription?.subscriptionPlanId
  const [chosenId, choose] = useState<string>()
  const selectable = plans.filter((plan) => !isCurrent(plan))
  // Falls back to the first selectable plan if nothing is chosen or the chosen plan is gone. With
  // plans A, B and C and a renewed A, B is preselected. If A is the only plan, nothing is selected
  // and the pay button has no action.
  const selected = selectable.find(({ id }) => id === chosenId) ?? selectable[0]

  const [banner, showBanner] = useBanner()
  const succeed = (message: string) => showBanner({ message, type: TypeTipMessage.Success })
  // The sheet keeps what it was opened for, even if the plans or the subscription change meanwhile.
  const [sheet, setSheet] = useState<Partial<PaymentProps>>()
  // Setting the sheet also shows it, because `isVisible` is derived from its presence. The trial
  // permission is copied at this moment along with the plan and the subscription.
  const openSheet = (productPrice?: ProductPrice, isUpdatePaymentMethod = false) => {
    const isTrialAllowed = offer?.isTrialAllowed
    setSheet({ productPrice, subscription, isTrialAllowed, isUpdatePaymentMethod })
  }
  const continueAfterPayment = useContinueAfterPayment(refresh)
  // Closes the sheet first, because the next step can take time or open another screen. Dropping
  // the choice lets the selection follow the changed subscription.
  const finish = (result: PaymentResult) => {
    setSheet(undefined)
    choose(undefined)
    return continueAfterPayment(result)
  }

  // Runs only after the server has confirmed. The cancelled state and the banner come before the
  // refresh, so the user doesn't wait for it to see them.
  const [cancel, isCancelling] = useCancelling(async () => {
    choose(undefined)
    own.showCancelled()
    succeed(texts.successCancelSubscription())
    await refresh()
  })
  // Affects only the pay button. The row for cancelling doesn't depend on it, so it stays usable
  // in a room that no longer offers subscriptions.
  const isBlocked = isIncomplete || isCancelling || !canPay || !hasPlans
  const pay = () => {
    // Only a renewed subscription would be replaced by the payment, so only then is a confirmation
    // needed. A first subscription, or one after a cancellation, opens the sheet at once.
    if (!isRenewed || !selected) return openSheet(selected)
    const { name: planName, amount, duration } = describePlan(selected)
    // This date belongs to the present subscription, while the name, amount and duration describe
    // the new plan.
    const dateTill = describeDay(subscription?.currentPeriodEnd)
    showAlert({
      title: texts.changeSubscriptionTitle(),
      message: texts.changeSubscriptionDescription({ planName, amount, duration, dateTill }),
      buttons: [
        { label: common.cancel(), role: "cancel" },
        { label: common.yes(), role: "destructive", onPress: () => openSheet(selected) },
      ],
    })
  }

  // `sheet` is spread before `isVisible`, `onHide` and `onSuccess`, so it can't override them. The
  // row for the payment details prefers the plan that the viewer has changed to over the current
  // one.
  return (
    <>
      <SettingsScreen
        title={texts.headline()}
        testID="subscription_options"
        loading={own.isAwaited}
        banner={<FloatingBanner banner={banner} />}
        footer={
          <StickedButtons
            buttons={[
              {
                title: texts.paySubscription(),
                action: isBlocked || !selected ? undefined : pay,
                testID: "pay_subscription_button",
              },
            ]}
          />
        }
      >
        {Boolean(own.obstacle) && (
          <ListStatus
            hasRows={offer !== undefined}
            error={failureMessage(own.obstacle)}
            onReload={refresh}
          />
        )}
        {subscription && (
          <Status subscription={subscription} roomName={roomName} isLoading={isLoadingOwn} />
        )}
        {offer && (
          <PlanList
            plans={plans}
            isTrialAllowed={Boolean(offer.isTrialAllowed)}
            subscription={subscription}
            selectedId={selected?.id}
            onChoose={({ id }) => choose(id)}
          />
        )}
        {subscription && isRenewed && (
          <AnimatedView animation="fadeIn" duration={400}>
            <SettingsSection isSeparated accessibilityLabel={texts.headline()}>
              <LinkRow
                text={texts.updatePaymentInfo()}
                description={subscription.last4 ? `*${subscription.last4}` : undefined}
                icon="reload"
                iconSize={24}
                disabled={isCancelling || !room}
                onPress={() => openSheet(futurePlan ?? currentPlan, true)}
              />
              <LinkRow
                text={texts.cancelSubscription()}
                icon="cancel-subscription"
                iconSize={24}
                disabled={isCancelling}
                onPress={() => cancel(subscription)}
              />
            </SettingsSection>
          </AnimatedView>
        )}
      </SettingsScreen>
      <Payment
        paymentType={PaymentType.Subscription}
        roomId={roomId}
        {...sheet}
        isVisible={Boolean(sheet)}
        onHide={() => setSheet(undefined)}
        onSuccess={finish}
      />
    </>
  )
}

/** Returns a function that asks for confirmation and then cancels a subscription. */
const useCancelling = (onCancelled: () => unknown) => {
  const { roomId } = useRouteParameters("SubscriptionOptions")
  const [cancelPlan, isCancelling] = useApiWithState(useApi("cancelSubscriptionPlan"))
  const sync = useSyncRoom()
  // Only opens the dialog; the request starts when the user agrees.
  const cancel = ({ id, currentPeriodEnd }: { id: string; currentPeriodEnd?: string }) =>
    showAlert({
      title: texts.cancelSubscriptionTitle(),
      message: texts.cancelSubscriptionDescription({ dateEnd: describeDay(currentPeriodEnd) }),
      buttons: [
        { label: common.cancel(), role: "cancel" },
        {
          label: common.yes(),
          role: "destructive",
          onPress: async () => {
            const [reply, failure] = await cancelPlan(id)
            // Ends here on a failure, so `onCancelled` isn't called and the subscription stays on
            // the screen as it was.
            if (!reply) return failureAlert(failure)
            // Not awaited: the cancellation is already done, and its message needn't wait for the
            // room's posts.
            sync(roomId)
            hapticTrigger()
            onCancelled()
          },
        },
      ],
    })
  return [cancel, isCancelling] as const
}

/** Leads the user back to what they have paid for. */
const useContinueAfterPayment = (refresh: () => Promise<void>) => {
  const { roomId, topicId, ...post } = useRouteParameters("SubscriptionOptions")
  // Accepts both spellings of the parameter; `messageUUID` wins if both are given.
  const messageUuid = post.messageUUID ?? post.messageUuid
  const getMessage = useApi("getMessage")
  const sync = useSyncRoom()
  return async ({ data }: PaymentResult) => {
    // Awaited, so that the posts are requested before the message is looked up and opened below. A
    // payment in another state skips this.
    if (data?.state && PAID.includes(data.state)) await sync(roomId)
    // Without a message there are two ways on: back to the previous screen if the user came from a
    // topic, otherwise staying here with fresh data.
    if (!messageUuid) return topicId ? leave(roomId) : refresh()
    // The synchronisation takes time. Without this check, the navigation would pull a user who has
    // moved on out of another screen.
    if (!(await isShown(roomId))) return
    // Links to this screen contain the message, but not its topic.
    const [message] = getMessage({ id: getMessageIdFromUUID(messageUuid) })
    // The topic of the route comes before the one of the message. The last `??` turns a null topic
    // into undefined.
    const place = { roomId, topicId: topicId ?? message?.topicId ?? undefined }
    await Navigation.navigate("RoomChatWithMessage", { ...place, messageUuid })
  }
}

/**
 * A trial counts like a paid subscription here.
 */
const PAID: readonly SubscriptionPlanState[] = [
  SubscriptionPlanState.ACTIVE,
  SubscriptionPlanState.TRIALING,
]

/** Fetches the posts that the user can read now. If that fails, the next synchronisation does it. */
const useSyncRoom = () => {
  const [syncRoom] = useApiWithState(useApi("syncRoom"))
  const [syncMessages] = useApiWithState(useApi("syncMessages"))
  // The room comes first, then its messages. `useApiWithState` hands a failure back as a value, so
  // the messages are requested even if the room's request fails, and the callers carry on.
  return async (roomId: string) => {
    await syncRoom({ id: roomId })
    await syncMessages({ roomId })
  }
}

/** The user may have left this screen already. */
const isShown = (roomId: string) =>
  Navigation.isCurrentRoute(["SubscriptionOptions"], (shown) => shown.roomId === roomId)

/**
 * Used by the effect and after a payment. Going back without the check would close whatever screen
 * is on top by then, even the same screen for another room.
 */
const leave = async (roomId: string): Promise<void> => {
  if (await isShown(roomId)) await Navigation.back()
}
