import { LegendList } from "@legendapp/list/react-native"
import { useEffect, useState } from "react"
import { useWindowDimensions } from "react-native"
import { useGetRooms, useLocale, usePagination } from "@/data/hooks"
import { SCALE } from "@/foundation"
import { Loader, SettingsScreen, type StyleBlocks, Text, useStyles } from "@/ui"
import { AnimatedView } from "@/ui/animations"
import { describeSubscription } from "./describeSubscription"
import { messages } from "./messages"
import { SubscriptionRow } from "./SubscriptionRow"

/** The paid rooms that the user has subscribed to. */
export const SettingsMySubscriptionScreen = () => {
  useLocale()
  const [styles] = useStyles([blocks])
  const { height } = useWindowDimensions()
  const [openedAt] = useState(() => new Date())
  const [seenIds] = useState(() => new Set<string>())
  const subscriptions = usePagination({ actionName: "getMySubscriptions" })
  const { content, error, isLoading, pagination, onChangePage } = subscriptions
  const { data: rooms = [] } = useGetRooms({})
  const roomsById = new Map(rooms.map((room) => [room.id, room]))
  const rows = content.flatMap((subscription) => {
    const room = roomsById.get(subscription.roomId)
    return room ? [{ ...describeSubscription(subscription, openedAt), room }] : []
  })
  // Subscriptions of rooms that aren't stored have no row. The list only asks for the next page when
  // the user scrolls to its end, which is impossible while the rows don't fill the screen.
  const needsMore = rows.length < ROWS_OF_A_SCREEN && !isLoading && !error && !pagination.isLastPage
  useEffect(() => {
    if (needsMore) onChangePage()
  }, [needsMore, onChangePage])
  return (
    <SettingsScreen
      title={messages.headline()}
      testID="settings_my_subscriptions"
      loading={isLoading && content.length === 0}
      isScrolling={false}
    >
      {error ? (
        <Text role="alert" style={styles.error}>
          {error}
        </Text>
      ) : (
        <AnimatedView animation="fadeInDown" delay={400} duration={1000} style={FILLING}>
          <LegendList
            data-testid="my_subscription_list"
            data={rows}
            keyExtractor={({ id }) => id}
            renderItem={({ item: { room, ...row }, index }) => (
              <SubscriptionRow
                {...row}
                roomId={room.id}
                roomName={room.name}
                image={room.image}
                index={index}
                seenIds={seenIds}
              />
            )}
            estimatedItemSize={ROW_HEIGHT}
            // Rows fade in slowly, so mount them before the user scrolls to them.
            drawDistance={2 * height}
            onEndReached={() => onChangePage()}
            onEndReachedThreshold={0.5}
            ListFooterComponent={isLoading ? <Loader size="small" /> : undefined}
            style={FILLING}
          />
        </AnimatedView>
      )}
    </SettingsScreen>
  )
}

const ROW_HEIGHT = 92 * SCALE
/** At least as many as the largest phone shows. */
const ROWS_OF_A_SCREEN = 15
const FILLING = { flex: 1 }

const blocks = {
  error: { padding: 16, color: "$errorColor", fontSize: "$middleFontSize", textAlign: "center" },
} satisfies StyleBlocks
