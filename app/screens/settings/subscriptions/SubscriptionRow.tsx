import { memo, useEffect } from "react"
import { View } from "react-native"
import { hasNewDetails, useApi, useGetRoom } from "@/data/hooks"
import { noop, SCALE } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import {
  Avatar,
  EnteringRow,
  type StyleBlocks,
  Text,
  TouchableHighlight,
  TranslatedText,
  useStyles,
} from "@/ui"
import { texts } from "./texts"

/** Leads to the plans of the room. */
export const SubscriptionRow = memo(
  ({
    roomId,
    planName,
    terms,
    daysLeft,
    isSuspended,
    canOpen,
    index,
    isOpening,
  }: SubscriptionRowProps) => {
    const [styles] = useStyles([blocks])
    // The user can have left the room, and then still needs the subscription here to cancel it.
    const { data: room } = useGetRoom({ id: roomId }, hasNewDetails)
    const name = room?.name ?? planName
    const isKnown = Boolean(room)
    const syncRoom = useApi("syncRoom")
    useEffect(() => {
      // The service only describes open rooms to others. Without an answer, the plan's name has to do.
      if (!isKnown) syncRoom({ id: roomId }).catch(noop)
    }, [isKnown, roomId, syncRoom])
    return (
      <EnteringRow index={index} pause={150} isOpening={isOpening}>
        <TouchableHighlight
          disabled={!canOpen}
          onPress={() => Navigation.push("SubscriptionOptions", { roomId })}
          style={[styles.row, !canOpen && styles.disabledRow]}
        >
          <Avatar
            size={42}
            rounded={6}
            title={name ?? ""}
            source={room?.image ? { uri: room.image } : undefined}
          />
          <View style={styles.lines}>
            <View style={styles.firstLine}>
              <Text numberOfLines={Math.round(SCALE)} style={styles.room}>
                {name}
              </Text>
              {daysLeft > 0 && (
                <Text style={styles.trial}>
                  <TranslatedText
                    id="settings.mySubscriptions.trialing"
                    values={{ trialLeftDays: daysLeft }}
                    components={{ 0: <Text style={styles.days} /> }}
                  />
                </Text>
              )}
              {isSuspended && <Text style={styles.suspended}>{texts.suspended()}</Text>}
            </View>
            {room && (
              <Text numberOfLines={Math.round(SCALE)} style={styles.plan}>
                {planName}
              </Text>
            )}
            <Text style={styles.terms}>{terms}</Text>
          </View>
        </TouchableHighlight>
      </EnteringRow>
    )
  },
)

type SubscriptionRowProps = {
  roomId: string
  planName?: string
  /** Price, period and end of the paid time. */
  terms: string
  /** Of the free trial; 0 without one. */
  daysLeft: number
  isSuspended: boolean
  canOpen: boolean
  /** The place in the list. */
  index: number
  /** See `EnteringRow`. */
  isOpening: () => boolean
}

const blocks = {
  row: {
    flexDirection: "row",
    alignItems: "center",
    gap: 12,
    paddingVertical: 12,
    paddingHorizontal: 16,
  },
  disabledRow: { opacity: 0.6 },
  lines: { flex: 1, gap: 4 },
  // With large letters, the state gets a line of its own.
  firstLine: { flexDirection: "row", flexWrap: "wrap", alignItems: "center", columnGap: 8 },
  room: { flexShrink: 1, color: "$darkColor", fontSize: "$middleFontSize" },
  trial: {
    flexShrink: 1,
    paddingVertical: 2,
    paddingHorizontal: 8,
    borderRadius: 10,
    backgroundColor: "$neutralLightestColor",
    color: "$darkColor",
    fontSize: "$smallFontSize",
  },
  days: { fontWeight: "bold" },
  suspended: { color: "$errorColor", fontSize: "$smallFontSize" },
  plan: { color: "$darkColor", fontSize: "$smallUpFontSize" },
  terms: { color: "$neutralColor", fontSize: "$smallFontSize" },
} satisfies StyleBlocks
