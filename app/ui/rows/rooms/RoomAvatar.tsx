import { Avatar, type AvatarProps } from "../../components/Avatar"

/** The picture of a room, or its initials, in a rounded square. */
export const RoomAvatar = ({ name, image, titleStyle, ...rest }: RoomAvatarProps) => (
  <Avatar
    size={42}
    rounded={6}
    {...rest}
    title={name ?? undefined}
    source={image ? { uri: image } : undefined}
    titleStyle={[bold, titleStyle]}
  />
)

export type RoomAvatarProps = Omit<AvatarProps, "title" | "source"> & {
  name?: string | null
  image?: string | null
}

const bold = { fontWeight: "bold" } as const
