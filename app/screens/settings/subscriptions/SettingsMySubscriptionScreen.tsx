import { LegendList } from "@legendapp/list/react-native"
import { useState } from "react"
import { useWindowDimensions } from "react-native"
import { usePagination } from "@/data/hooks"
import { SCALE } from "@/foundation"
import { EmptyData, ListStatus, SettingsScreen } from "@/ui"
import { AnimatedView } from "@/ui/animations"
import { useLocale } from "@/ui/hooks"
import { describeSubscription } from "./describeSubscription"
import { SubscriptionRow } from "./SubscriptionRow"
import { texts } from "./texts"

/** The paid rooms that the user has subscribed to. */
export const SettingsMySubscriptionScreen = () => {
  useLocale()
  const { height } = useWindowDimensions()
  const [openedAt] = useState(() => new Date())
  const [seenIds] = useState(() => new Set<string>())
  const subscriptions = usePagination({ actionName: "getMySubscriptions" })
  const { content, error, isLoading, onChangePage } = subscriptions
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
                seenIds={seenIds}
              />
            )}
            estimatedItemSize={ROW_HEIGHT}
            // Rows fade in slowly, so mount them before the user scrolls to them.
            drawDistance={2 * height}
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
