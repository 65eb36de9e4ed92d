import { LegendList } from "@legendapp/list/react-native"
import { useState } from "react"
import { useWindowDimensions } from "react-native"
import { useLocale, usePagination } from "@/data/hooks"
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
  const { content, error, isLoading, onChangePage } = subscriptions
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
            ListFooterComponent={isLoading ? <Loader size="small" /> : undefined}
            style={FILLING}
          />
        </AnimatedView>
      )}
    </SettingsScreen>
  )
}

const ROW_HEIGHT = 92 * SCALE
const FILLING = { flex: 1 }

const blocks = {
  error: { padding: 16, color: "$errorColor", fontSize: "$middleFontSize", textAlign: "center" },
} satisfies StyleBlocks
