/*
 * Draws the cards of the discovery grid: one for a room, and a placeholder that offers to create a
 * room. `DiscoveryCard` works out which of the viewer's friends are in the room and passes them to
 * `Friends`, which draws a few faces and opens the full list when pressed. The cards share one set
 * of styles and hold no state of their own.
 */
import { memo, useMemo } from "react"
import { View } from "react-native"
import type { User } from "@/data/protocol"
import type { DiscoverableRoom } from "@/data/services"
import { common, SCALE } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import {
  Avatar,
  Button,
  Icon,
  type StyleBlocks,
  Text,
  TouchableHighlight,
  TouchableOpacity,
  useStyles,
} from "@/ui"
import { texts } from "../texts"

/** A room to discover. Pressing it opens a preview, in which the user can join. */
export const DiscoveryCard = memo(({ room, friends }: DiscoveryCardProps) => {
  const [styles] = useStyles([blocks])
  const { id, name, image, description, membersCount, followings } = room
  // Keeps the friends whose ids are among the room's `followings`, in the order of `friends`. The
  // set avoids searching the ids again for each friend, and the memo avoids repeating the work
  // until either list changes. Without friends the result is empty, and the row of faces is left
  // out.
  const joined = useMemo(() => {
    const ids = new Set(followings)
    return friends?.filter((friend) => ids.has(friend.id)) ?? []
  }, [followings, friends])
  const open = () => Navigation.push("RoomChat", { roomId: id, routeKey: "Discovery" })
  // The comparison with 0 matters: `joined.length &&` alone would render a bare 0 outside a
  // `Text`, which React Native doesn't accept.
  return (
    <TouchableHighlight testID="discovery_card" onPress={open} style={styles.card}>
      <Avatar
        size={56}
        rounded={6}
        title={name ?? undefined}
        source={image ? { uri: image } : undefined}
      />
      <Text numberOfLines={2} style={styles.name}>
        {name}
      </Text>
      <Text style={styles.members}>{common.members({ count: membersCount })}</Text>
      {joined.length > 0 && <Friends friends={joined} roomName={name ?? ""} />}
      {description ? (
        <Text numberOfLines={5} style={styles.description}>
          {description}
        </Text>
      ) : null}
    </TouchableHighlight>
  )
})

export type DiscoveryCardProps = {
  room: DiscoverableRoom
  /** The people whom the viewer follows. Those who are in the room are shown. */
  friends?: readonly User[]
}

/**
 * Pressing the row passes on all joined friends, including those without a face here. With 7
 * friends, the first five are candidates for a face and the last circle says "+2".
 */
const Friends = ({ friends, roomName }: { friends: readonly User[]; roomName: string }) => {
  const [styles] = useStyles([blocks])
  return (
    <TouchableOpacity
      testID="discovery_friends"
      onPress={() => Navigation.push("RoomFriends", { friends, roomName })}
      style={styles.friends}
    >
      <Text style={styles.members}>{texts.includingYourFriends()}</Text>
      <View style={styles.faces}>
        {friends
          .slice(0, FACES)
          .map(
            ({ id, visibleAs, avatar }) =>
              visibleAs && (
                <Avatar
                  key={id}
                  rounded
                  size={18}
                  title={visibleAs}
                  source={avatar ? { uri: avatar } : undefined}
                />
              ),
          )}
        {friends.length > FACES && (
          <Avatar
            rounded
            inverseColor
            fullTitle
            size={18}
            title={describeRest(friends.length - FACES)}
            titleStyle={bold}
          />
        )}
      </View>
    </TouchableOpacity>
  )
}

/**
 * The rest is what exceeds this number. Of 1239 friends, 1234 remain, which `describeRest`
 * shortens to "+1..": it keeps the first digit alone, so 12000 would look the same. Up to 999 the
 * number is exact.
 */
const FACES = 5

/** Longer numbers don't fit into the circle. */
export const describeRest = (count: number): string =>
  count <= 999 ? `+${count}` : `+${String(count)[0]}..`

/** Shown if the selected categories have no room. */
export const PlaceholderCard = memo(({ description, onCreate }: PlaceholderCardProps) => {
  // Uses the same card style as a room, so that it fits into the grid.
  const [styles] = useStyles([blocks])
  return (
    <View style={styles.card}>
      <View testID="no_discovery_room_icon" style={styles.icon}>
        <Icon name="megaphone-filled" size={32} color="#fff" />
      </View>
      <Text numberOfLines={5} style={styles.description}>
        {description}
      </Text>
      <Button
        rounded
        color="primary"
        title={common.create()}
        onPress={onCreate}
        containerStyle={wide}
      />
    </View>
  )
})

/**
 * `onCreate` runs as given; whether a guest may create a room is for the caller to decide.
 */
type PlaceholderCardProps = { description: string; onCreate: () => void }

const bold = { fontWeight: "bold" } as const
/**
 * The automatic margin takes up the free height and so pushes the button to the bottom of the
 * card.
 */
const wide = { alignSelf: "stretch", marginTop: "auto" } as const

/**
 * `flex: 1` lets a card fill the space that its parent gives it. The box of the icon repeats the
 * size of 56 and the radius of 6 that a room's picture has, so a change to one should be made to
 * the other.
 */
const blocks = {
  card: {
    flex: 1,
    alignItems: "center",
    gap: 8,
    padding: 12,
    borderWidth: 1,
    borderColor: "$neutralLightestColor",
    borderRadius: 12,
    backgroundColor: "#fff",
  },
  icon: {
    alignItems: "center",
    justifyContent: "center",
    width: 56 * SCALE,
    height: 56 * SCALE,
    borderRadius: 6,
    backgroundColor: "$primaryColor",
  },
  name: {
    color: "$darkColor",
    fontSize: "$middleFontSize",
    fontWeight: "bold",
    textAlign: "center",
  },
  members: { color: "$neutralColor", fontSize: "$smallFontSize", textAlign: "center" },
  description: { color: "$darkColor", fontSize: "$smallFontSize", textAlign: "center" },
  friends: { alignItems: "center", gap: 4, minHeight: 44 },
  faces: { flexDirection: "row", flexWrap: "wrap", justifyContent: "center", gap: 2 },
} satisfies StyleBlocks
