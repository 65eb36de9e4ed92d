/*
 * Lists the viewer's rooms in a layer and offers three ways on: a room, the tile with the count,
 * or a sideways pull. `RoomCarousel` passes the visibility to `Layer`, while `Rooms` loads the
 * list, passes it through `useSteadyOrder` and gives `toggle` to each `Room`. The tile and the
 * pull both run `openRooms`, which navigates to the rooms screen and closes the carousel.
 */
import { LegendList, type LegendListRef } from "@legendapp/list/react-native"
import { useEffect, useRef } from "react"
import { View } from "react-native"
import { useGetRooms } from "@/data/hooks"
import { keyExtractor, SCALE } from "@/foundation"
import { Layer } from "@/platform/dialogs"
import { Navigation } from "@/platform/navigation"
import { followSideways } from "@/platform/scrolling"
import { SafeAreaView, type StyleBlocks, Text, TouchableOpacity, useStyles } from "@/ui"
import { useLatest } from "@/ui/hooks"
import { useSteadyOrder } from "../../useSteadyOrder"
import { texts } from "../texts"
import { Room } from "./Room"

/**
 * A horizontal list of the viewer's rooms, to switch between them. It covers the top of the chat.
 */
export const RoomCarousel = ({ roomId, isVisible, toggle }: RoomCarouselProps) => (
  <Layer isOpen={isVisible} onDismiss={toggle} aria-label={texts.rooms()}>
    <Rooms roomId={roomId} toggle={toggle} />
  </Layer>
)

type RoomCarouselProps = {
  /** The room that the chat shows. */
  roomId: string
  isVisible: boolean
  /**
   * Flips the visibility rather than setting it, so call it once per dismissal: a second call
   * would open the carousel again.
   */
  toggle: () => void
}

const Rooms = ({ roomId, toggle }: Omit<RoomCarouselProps, "isVisible">) => {
  const [styles] = useStyles([blocks])
  const { data = NONE } = useGetRooms({ withNotificationChannel: true })
  const rooms = useSteadyOrder(data)
  const list = useRef<LegendListRef>(null)
  const openRooms = () => {
    Navigation.navigate("General", { routeKey: "Rooms" })
    toggle()
  }
  /** The scroll position after the last drag. */
  const offset = useRef(0)
  // `openRooms` is a new function on each render. Reading it through `latest` lets the effect
  // below attach once and still call the current one.
  const latest = useLatest(openRooms)
  useEffect(
    () =>
      followSideways(list.current?.getScrollableNode(), {
        onRelease: (drag) => {
          // The list must stand at its start both before and after a drag with positive `dx`. If
          // the last drag ended at 120, a drag back to 0 only stores 0, and the next pull opens
          // the rooms. The stored offset must be updated after this test.
          const isPulled = offset.current <= 0 && drag.offset <= 0 && drag.dx > 0
          offset.current = drag.offset
          if (isPulled) latest.current()
        },
      }),
    [latest],
  )
  return (
    <SafeAreaView statusBarBackgroundColor="$neutralLightestColor" style={blocks.strip}>
      <View style={styles.content}>
        <TouchableOpacity onPress={openRooms} testID="groups_count" style={styles.total}>
          <Text numberOfLines={1} style={styles.count}>
            {rooms.length}
          </Text>
          <Text numberOfLines={1} style={styles.groups}>
            {texts.groups({ count: rooms.length })}
          </Text>
        </TouchableOpacity>
        <LegendList
          ref={list}
          data-testid="groups_list"
          horizontal
          data={rooms}
          keyExtractor={keyExtractor}
          renderItem={({ item }) => (
            <Room roomId={item.id} activeRoomId={roomId} hideList={toggle} />
          )}
          estimatedItemSize={TILE + GAP}
          showsHorizontalScrollIndicator={false}
          style={styles.list}
        />
      </View>
    </SafeAreaView>
  )
}

/**
 * One shared array, so the default for `data` keeps its identity between renders while the rooms
 * load.
 */
const NONE: readonly never[] = []
const TILE = 60 * SCALE
/**
 * Equals the side padding of a `Room`, 6 on the left plus 10 on the right.
 */
const GAP = 16
/** How far the badges stand out from the corners of a tile. */
const BADGE = 6

/**
 * `BADGE` is subtracted because each `Room` brings its own padding of 6: a gap of 10 + 6 gives 16,
 * and 14 + 6 gives 20 above the tiles.
 */
const blocks = {
  strip: {
    position: "absolute",
    top: 0,
    right: 0,
    left: 0,
    paddingBottom: 0,
    backgroundColor: "$neutralLightestColor",
    boxShadow: "0 2px 16px rgba(0, 18, 33, .24)",
  },
  content: { flexDirection: "row", gap: GAP - BADGE, paddingVertical: 20 - BADGE, paddingLeft: 16 },
  total: {
    marginVertical: BADGE,
    alignItems: "center",
    justifyContent: "center",
    width: TILE,
    height: TILE,
    borderRadius: 6,
    backgroundColor: "$primaryColor",
  },
  count: { color: "#fff", fontSize: "$extraLargeFontSize", fontWeight: "800" },
  groups: { color: "#fff", fontSize: "$epicTinyFontSize", textTransform: "uppercase" },
  list: { flex: 1, height: TILE + 2 * BADGE },
} satisfies StyleBlocks
