/*
 * Follows or unfollows a user with one button, whose colour, title and icon all derive from
 * isFavorite. A press passes through guestHandler before it reaches the toggle, so guests are
 * asked to register instead.
 */
import { useGuestHandler, useToggleFollowing } from "@/data/hooks"
import type { User } from "@/data/protocol"
import { common } from "@/foundation"
import { Button, Icon, type StyleBlocks } from "@/ui"

export const FollowButton = ({ user }: { user: User }) => {
  const { isFavorite } = user
  const { guestHandler } = useGuestHandler()
  const [toggle, isSaving] = useToggleFollowing(user)
  return (
    <Button
      rounded
      color={isFavorite ? "comment" : "primary"}
      title={isFavorite ? common.following() : common.follow()}
      icon={
        <Icon
          name={isFavorite ? "check-bold" : "plus-bold"}
          size={14}
          color={isFavorite ? "$secondaryColor" : "#fff"}
        />
      }
      loading={isSaving}
      onPress={guestHandler(toggle)}
      containerStyle={blocks.container}
      buttonStyle={isFavorite && blocks.following}
      titleStyle={blocks.title}
    />
  )
}

/**
 * The white ground of following applies only while isFavorite is true; otherwise buttonStyle is
 * false and the primary colour decides.
 */
const blocks = {
  // Stays at the end if large letters move the button below the number of followers.
  container: { marginLeft: "auto" },
  following: { backgroundColor: "#fff" },
  title: { fontSize: "$smallUpFontSize", fontWeight: "bold", textTransform: "uppercase" },
} satisfies StyleBlocks
