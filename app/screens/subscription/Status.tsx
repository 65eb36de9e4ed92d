/*
 * Puts the sentence from `describeStatus` into a box that slides in, and lays a loader over it
 * while the subscription is loading.
 */
import { StyleSheet, View } from "react-native"
import { AnimatedView, Loader, type StyleBlocks, Text, useStyles } from "@/ui"
import { describeStatus } from "./describeStatus"
import type { OwnSubscription } from "./useOwnSubscription"

/** Tells the viewer about their subscription. */
export const Status = ({ subscription, roomName, isLoading }: StatusProps) => {
  const [styles] = useStyles([blocks])
  return (
    <AnimatedView animation="fadeInDown" duration={400} style={styles.box}>
      {/* The hidden text keeps its space, so that the plans below don't move. */}
      <Text role="status" style={[styles.text, isLoading && styles.hidden]}>
        {describeStatus(subscription, roomName)}
      </Text>
      {isLoading && (
        <View style={styles.loader}>
          <Loader size="small" />
        </View>
      )}
    </AnimatedView>
  )
}

/**
 * The subscription is required, so the parent renders the box only once there is one.
 */
type StatusProps = { subscription: OwnSubscription; roomName: string; isLoading: boolean }

/**
 * `loader` fills the box absolutely and adds nothing to its height. The height comes from the
 * text, so `hidden` has to work through the opacity; leaving the text out would make the box
 * shrink.
 */
const blocks = {
  box: {
    marginVertical: 8,
    marginHorizontal: 16,
    paddingVertical: 12,
    paddingHorizontal: 16,
    borderRadius: 8,
    backgroundColor: "$neutralLightestColor",
  },
  text: { color: "$darkColor", fontSize: "$smallUpFontSize", lineHeight: 20 },
  hidden: { opacity: 0 },
  loader: {
    ...StyleSheet.absoluteFill,
    alignItems: "center",
    justifyContent: "center",
  },
} satisfies StyleBlocks
