/*
 * Lists who paid for something in a room, below a summary of the amounts. The route parameters
 * choose the title, the warning and the request. `Donors` loads the payments page by page, and
 * `usePayers` adds the names and pictures, which can arrive later than the payments. The summary
 * and the list wait for the amounts that come with the pages; until then the status stands alone,
 * and afterwards it is the footer of the list.
 */
import { LegendList } from "@legendapp/list/react-native"
import { useEffect, useState } from "react"
import {
  hasNewDetails,
  useApi,
  useGetRoom,
  useGetUsers,
  useIncome,
  usePagination,
} from "@/data/hooks"
import type { Room } from "@/data/protocol"
import { common, lookUp, PaymentType, SCALE } from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import { useRouteParameters } from "@/platform/navigation"
import {
  AnimatedView,
  EmptyData,
  followOpening,
  ListStatus,
  SettingsScreen,
  TipMessage,
  TypeTipMessage,
} from "@/ui"
import { DonorRow } from "./DonorRow"
import { describeRequest } from "./describeRequest"
import { Summary } from "./Summary"
import { texts } from "./texts"

/** The payments for a room, a message or a product, with the people who paid. */
export const DonorListScreen = () => {
  // The route "DonorList" has some of these parameters.
  const parameters = useRouteParameters("DonorListPaidLike")
  const { type, roomId } = parameters
  const { data: room } = useGetRoom({ id: roomId }, hasNewDetails)
  // Must stay below the hooks, since React needs them to run in the same order on each render.
  if (!type || !roomId) return null
  // Stays undefined until the room is there, so the banner is hidden at first.
  const warning = room && describeWarning(type, room)
  return (
    <SettingsScreen
      title={(lookUp(TITLES, type) ?? common.donors)()}
      testID="donor_list_screen"
      backType={type === PaymentType.Donate ? "ARROW" : "CROSS"}
      isScrolling={false}
      banner={
        <TipMessage
          isVisible={Boolean(warning)}
          isSlideDown
          delay={100}
          type={TypeTipMessage.Warning}
          message={warning}
        />
      }
    >
      <Donors {...parameters} />
    </SettingsScreen>
  )
}

/**
 * The `Record` type makes the compiler ask for a title when a payment type is added. A type from
 * the route that isn't listed falls back to the donors title.
 */
const TITLES: Record<PaymentType, () => string> = {
  [PaymentType.Donate]: common.donors,
  [PaymentType.PaidLike]: common.donors,
  [PaymentType.Product]: common.buyers,
  [PaymentType.PayPerPost]: common.buyers,
  [PaymentType.RedEnvelope]: texts.envelopeInformation,
  [PaymentType.Subscription]: common.donors,
  [PaymentType.AppointmentInvite]: common.donors,
}

/**
 * Only donations and paid likes are checked against a setting of the room. Payments received
 * earlier are still listed below the warning.
 */
const describeWarning = (type: string, room: Room): string | undefined => {
  if (type === PaymentType.Donate && !room.donationsOn) return texts.disabledDonates()
  if (type === PaymentType.PaidLike && !room.paidLikesOn) return texts.disabledPaidLikes()
  return undefined
}

const Donors = (parameters: ReturnType<typeof useRouteParameters<"DonorListPaidLike">>) => {
  const { content, pagination, additionalParams, isLoading, error, onChangePage } = usePagination(
    describeRequest(parameters),
  )
  // Later pages would disappear, and the user would lose their place in the list.
  useIncome(() => !pagination.pageNumber && onChangePage(0))
  // Passed as a function, so React calls it for the first render only, and the rows keep getting
  // that same value.
  const [isOpening] = useState(followOpening)
  const users = usePayers(content.map(({ id }) => id))
  // A new payment moves the others, so that the next page can repeat some of them.
  const payments = new Map(content.map((payment) => [`${payment.id} ${payment.created}`, payment]))
  // One person can pay several times, so the key joins the payer's id with the time. A payment
  // that comes with two pages has the same key twice and gives one row, at its first position.
  // Until the user is stored, the name is empty.
  const rows = [...payments].map(([key, payment]) => {
    const { visibleAs: name = "", avatar } = users.get(payment.id) ?? {}
    return { ...payment, key, name, avatar }
  })
  // After the last page, only the update of the first one can have failed.
  const reload = () => onChangePage(pagination.isLastPage ? 0 : undefined)
  const status = (
    <ListStatus
      isLoading={isLoading}
      error={error}
      onReload={reload}
      hasRows={rows.length > 0}
      empty={<EmptyData iconName="money-bag" description={texts.nobody()} />}
    />
  )
  // The summary needs the amounts, so loading, a failure or an empty result is shown without it.
  if (!additionalParams) return status
  return (
    <AnimatedView animation="fadeInDown" delay={400} duration={1000} style={FILLING}>
      <Summary
        {...parameters}
        peopleCount={pagination.elementsTotal ?? 0}
        amounts={additionalParams}
      />
      <LegendList
        data-testid="donor_list"
        data={rows}
        keyExtractor={({ key }) => key}
        renderItem={({ item: { id, trxAmount, trxMbtcAmount, ...row }, index }) => (
          <DonorRow
            userId={id}
            name={row.name}
            avatar={row.avatar}
            amount={trxAmount}
            mbtcAmount={trxMbtcAmount}
            currency={row.currency}
            created={row.created}
            index={index}
            isOpening={isOpening}
          />
        )}
        estimatedItemSize={ROW_HEIGHT}
        onEndReached={() => onChangePage()}
        onEndReachedThreshold={0.5}
        ListFooterComponent={status}
        style={FILLING}
      />
    </AnimatedView>
  )
}

/** The stored users by their ids. Fetches the others. */
const usePayers = (payerIds: readonly string[]) => {
  // Somebody with three payments is asked for once.
  const ids = [...new Set(payerIds)]
  const { data: users = [] } = useGetUsers({ ids })
  const getUsers = useApi("getUsers")
  // biome-ignore lint/correctness/useExhaustiveDependencies: the ids are compared by their values
  useEffect(() => {
    // The array of ids is new on each render, so the effect depends on the joined string and runs
    // again only when an id is added, removed or moved. A failed request leaves the rows without
    // names but keeps the list.
    getUsers({ ids })[1]?.().catch(ignoreUnreachable("fetch the people who have paid"))
  }, [ids.join(), getUsers])
  return new Map(users.map((user) => [user.id, user]))
}

/**
 * Only an estimate for the list before a row is measured; it grows with the text size as the rows
 * do.
 */
const ROW_HEIGHT = 64 * SCALE
const FILLING = { flex: 1 }
