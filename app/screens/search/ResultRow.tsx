import { SCALE } from "@/foundation"
import {
  Avatar,
  type AvatarProps,
  ParsedText,
  type StyleBlocks,
  TouchableHighlight,
  useStyles,
} from "@/ui"

/** A result with a small picture and one text, in which the searched text is highlighted. */
export const ResultRow = ({
  name,
  image,
  rounded = 6,
  isVerified,
  text,
  searchValue,
  onPress,
}: ResultRowProps) => {
  const [styles] = useStyles([blocks])
  return (
    <TouchableHighlight onPress={onPress} style={styles.row}>
      <Avatar
        size={24}
        rounded={rounded}
        title={name ?? undefined}
        source={image ? { uri: image } : undefined}
        isVerified={isVerified}
      />
      <ParsedText
        disableCallback
        searchValue={searchValue}
        style={blocks.text}
        styleSearch={blocks.match}
      >
        {text}
      </ParsedText>
    </TouchableHighlight>
  )
}

export type ResultRowProps = Pick<AvatarProps, "isVerified" | "rounded"> & {
  /** Its initials are shown if there is no image. */
  name?: string | null
  image?: string | null
  text: string
  searchValue: string
  onPress: () => void
}

const blocks = {
  row: {
    flexDirection: "row",
    alignItems: "center",
    gap: 12,
    minHeight: 44 * SCALE,
    paddingVertical: 8,
    paddingHorizontal: 16,
    backgroundColor: "#fff",
  },
  // Presses go to the row.
  text: { flex: 1, color: "$darkColor", fontSize: "$middleFontSize", pointerEvents: "none" },
  match: { fontSize: "$middleFontSize" },
} satisfies StyleBlocks
