/*
 * Builds the rows that concern the viewer's own relation to a user. `personalActions` is a plain
 * function, so whatever needs a hook sits in a small component that is passed as a title. The
 * follow and mute rows leave presses to the control inside them and keep the popup open, while the
 * direct chat row handles the press itself and closes it.
 */
import { View } from "react-native"
import { useMuteUser, useToggleFollowing } from "@/data/hooks"
import type { User } from "@/data/protocol"
import { common, failureAlert, SCALE, user as texts, UserState } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { Icon } from "../../icons"
import { type StyleBlocks, useStyles } from "../../theme"
import { Button } from "../Button"
import { Text } from "../Text"
import { Toggle } from "../Toggle"
import type { ActionProps } from "./Action"
import { BlockedChatLabel } from "./BlockedChatLabel"

/** What the viewer can do with a user: follow, mute, and open a direct chat. */
export const personalActions = (user: User): ActionProps[] => [
  { title: <FollowButton user={user} /> },
  { title: <MuteSwitch user={user} /> },
  directChat(user),
]

/**
 * The role is given explicitly because the title of a blocked user is an element, for which
 * `Action` would otherwise choose "none".
 */
const directChat = ({ id, state }: User): ActionProps => ({
  title: state === UserState.BLOCKED ? <BlockedDirectChat /> : texts.direct(),
  isClosed: true,
  touchableProps: {
    role: "button",
    onPress: () => Navigation.navigate("DirectChat", { id, isChosen: true }),
  },
})

/**
 * Has no state of its own for the relation: the icon, label and fill follow `user.isFavorite`, and
 * `isSaving` shows the button as loading in the meantime.
 */
const FollowButton = ({ user }: { user: User }) => {
  const { isFavorite } = user
  const [toggle, isSaving] = useToggleFollowing(user)
  return (
    <Button
      rounded
      type="outline"
      color="primary"
      icon={
        <Icon
          name={isFavorite ? "check-bold" : "plus-bold"}
          size={isFavorite ? 16 : 12}
          color="$primaryColor"
        />
      }
      title={isFavorite ? common.following() : common.follow()}
      loading={isSaving}
      onPress={toggle}
      buttonStyle={isFavorite && blocks.following}
      titleStyle={blocks.follow}
    />
  )
}

/**
 * `muted` only sets the initial position of the switch. The request carries just the id, not the
 * new position, and a rejection ends in `failureAlert`.
 */
const MuteSwitch = ({ user: { id, muted } }: { user: User }) => {
  const [styles] = useStyles([blocks])
  const toggleMute = useMuteUser()
  return (
    <View style={styles.line}>
      <Text style={styles.text}>{texts.mute()}</Text>
      <Toggle
        accessibilityLabel={texts.mute()}
        defaultValue={muted}
        onChange={() => toggleMute({ id }).catch(failureAlert)}
      />
    </View>
  )
}

/**
 * The outer text supplies the size and colour for the whole label, and the annotation inside
 * replaces only the colour.
 */
const BlockedDirectChat = () => {
  const [styles] = useStyles([blocks])
  return (
    <Text style={styles.text}>
      <BlockedChatLabel />
    </Text>
  )
}

/**
 * An example for the font size: on a screen 320px wide, 7vw is 22.4px, so the limit takes effect
 * once `SCALE` exceeds 1.4.
 */
const blocks = {
  follow: { fontSize: "$smallFontSize", textTransform: "uppercase" },
  following: { borderColor: "$neutralLightestColor", backgroundColor: "$neutralLightestColor" },
  line: { flexDirection: "row", alignItems: "center", justifyContent: "space-between", gap: 8 },
  text: {
    flexShrink: 1,
    color: "$darkColor",
    // Limits the growth with the text size, so that a long word fits beside the switch.
    fontSize: `min(${16 * SCALE}px, 7vw)`,
  },
} satisfies StyleBlocks
