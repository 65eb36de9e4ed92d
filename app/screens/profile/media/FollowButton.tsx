import { useApi, useGuestHandler } from "@/data/hooks"
import type { User } from "@/data/protocol"
import { common, failureAlert } from "@/foundation"
import { Button, Icon, type StyleBlocks } from "@/ui"

export const FollowButton = ({ user: { id: userId, isFavorite } }: { user: User }) => {
  const { guestHandler } = useGuestHandler()
  const followUser = useApi("followUser")
  const unFollowUser = useApi("unFollowUser")
  const toggle = () => (isFavorite ? unFollowUser : followUser)({ userId }).catch(failureAlert)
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
      onPress={guestHandler(toggle)}
      buttonStyle={isFavorite && blocks.following}
      titleStyle={blocks.title}
    />
  )
}

const blocks = {
  following: { backgroundColor: "#fff" },
  title: { fontSize: "$smallUpFontSize", fontWeight: "bold", textTransform: "uppercase" },
} satisfies StyleBlocks
