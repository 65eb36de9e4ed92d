import { LegendList } from "@legendapp/list/react-native"
import { useState } from "react"
import { useGetRooms, useLocale, usePagination } from "@/data/hooks"
import { SCALE } from "@/foundation"
import { Loader, SettingsScreen, type StyleBlocks, Text, useStyles } from "@/ui"
import { describeSubscription } from "./describeSubscription"
import { messages } from "./messages"
import { SubscriptionRow } from "./SubscriptionRow"

/** The paid rooms that the user has subscribed to. */
export const SettingsMySubscriptionScreen = () => {
  useLocale()
  const [styles] = useStyles([blocks])
  const [openedAt] = useState(() => new Date())
  const subscriptions = usePagination({ actionName: "getMySubscriptions" })
  const { content, error, isLoading, pagination, onChangePage } = subscriptions
  const { data: rooms = [] } = useGetRooms({})
  const roomsById = new Map(rooms.map((room) => [room.id, room]))
  const rows = content.flatMap((subscription) => {
    const room = roomsById.get(subscription.roomId)
    return room ? [{ ...describeSubscription(subscription, openedAt), room }] : []
  })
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
            />
          )}
          estimatedItemSize={ROW_HEIGHT}
          onEndReached={() => onChangePage()}
          onEndReachedThreshold={0.5}
          ListFooterComponent={
            isLoading || !pagination.isLastPage ? <Loader size="small" /> : undefined
          }
          style={FILLING}
        />
      )}
    </SettingsScreen>
  )
}

const ROW_HEIGHT = 92 * SCALE
const FILLING = { flex: 1 }

const blocks = {
  error: { padding: 16, color: "$errorColor", fontSize: "$middleFontSize", textAlign: "center" },
} satisfies StyleBlocks
