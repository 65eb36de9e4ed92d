/*
 * Lists the viewer's subscriptions page by page. `usePagination` supplies the rows and loads more
 * through `onChangePage`, which serves both the end of the list and a reload after an error. Each
 * item passes through `describeSubscription` before it reaches its row.
 */
import { LegendList } from "@legendapp/list/react-native"
import { useState } from "react"
import { usePagination } from "@/data/hooks"
import { SCALE } from "@/foundation"
import { AnimatedView, EmptyData, followOpening, ListStatus, SettingsScreen } from "@/ui"
import { describeSubscription } from "./describeSubscription"
import { SubscriptionRow } from "./SubscriptionRow"
import { texts } from "./texts"

/** The paid rooms that the user has subscribed to. */
export const SettingsMySubscriptionScreen = () => {
  // Fixed for the life of the screen, so all rows count the days of a trial from the same moment,
  // even if they are rendered later.
  const [openedAt] = useState(() => new Date())
  // `followOpening` runs once as the initializer, and the function that it returns is shared by
  // all rows.
  const [isOpening] = useState(followOpening)
  const subscriptions = usePagination({ actionName: "getMySubscriptions" })
  const { content, error, isLoading, onChangePage } = subscriptions
  // Used in two places: instead of the list while there are no rows, and as its footer afterwards,
  // so an error on a later page leaves the loaded rows in view.
  const status = (
    <ListStatus
      isLoading={isLoading}
      error={error}
      onReload={() => onChangePage()}
      hasRows={content.length > 0}
      empty={<EmptyData iconName="card" description={texts.empty()} />}
    />
  )
  return (
    <SettingsScreen title={texts.headline()} testID="settings_my_subscriptions" isScrolling={false}>
      {content.length === 0 ? (
        status
      ) : (
        <AnimatedView animation="fadeInDown" delay={400} duration={1000} style={FILLING}>
          <LegendList
            data-testid="my_subscription_list"
            data={content}
            keyExtractor={({ id }) => id}
            renderItem={({ item, index }) => (
              <SubscriptionRow
                {...describeSubscription(item, openedAt)}
                roomId={item.roomId}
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
      )}
    </SettingsScreen>
  )
}

const ROW_HEIGHT = 92 * SCALE
const FILLING = { flex: 1 }
