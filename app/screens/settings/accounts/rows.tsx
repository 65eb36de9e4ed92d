import type { ReactNode } from "react"
import { View } from "react-native"
import { useGetUser } from "@/data/hooks"
import { SCALE } from "@/foundation"
import { Avatar, Icon, type IconProps, Loader, type StyleBlocks, Text, useStyles } from "@/ui"

/** The name and the picture of an account's user. */
export const AccountLabel = ({ id, isOpening = false }: AccountLabelProps) => {
  const user = useGetUser({ id }).data
  const source = user?.avatar ? { uri: user.avatar } : undefined
  return (
    <Label
      // An account that this one has never met is only known once the service answers.
      title={user?.visibleAs || "…"}
      picture={<Avatar rounded inverseColor size={36} title={user?.visibleAs} source={source} />}
    >
      {isOpening && <Loader size="small" />}
    </Label>
  )
}

type AccountLabelProps = {
  id: string
  /** The client is switching to this account. */
  isOpening?: boolean
}

/** For the rows that are about no single account. */
export const IconLabel = ({ icon, title }: { icon: IconProps["name"]; title: string }) => {
  const [styles] = useStyles([blocks])
  const picture = (
    <View style={styles.circle}>
      <Icon name={icon} size={18} color="$primaryColor" />
    </View>
  )
  return <Label title={title} picture={picture} />
}

const Label = ({ picture, title, children }: LabelProps) => {
  const [styles] = useStyles([blocks])
  return (
    <View style={styles.label}>
      {picture}
      <Text numberOfLines={2} style={styles.title}>
        {title}
      </Text>
      {children}
    </View>
  )
}

type LabelProps = { picture: ReactNode; title: string; children?: ReactNode }

const blocks = {
  label: { flexDirection: "row", alignItems: "center", gap: 12 },
  title: { flex: 1, color: "$darkColor", fontSize: "$middleDownFontSize" },
  circle: {
    alignItems: "center",
    justifyContent: "center",
    width: 36 * SCALE,
    height: 36 * SCALE,
    borderRadius: 18 * SCALE,
    backgroundColor: "#fff",
  },
} satisfies StyleBlocks

/** For the rows themselves. The mark of a choice stands at their end. */
export const rowStyle = {
  flexDirection: "row-reverse",
  gap: 12,
  minHeight: 56,
  marginVertical: 0,
  paddingVertical: 8,
  paddingHorizontal: 16,
} as const

export const separatorStyle = { width: "auto", marginHorizontal: 16 } as const
