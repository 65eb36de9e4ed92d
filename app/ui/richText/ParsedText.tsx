import { memo, useMemo } from "react"
import type { GestureResponderEvent } from "react-native"
import { useGetUsers } from "@/data/hooks"
import { Text, type TextProps } from "../components/Text"
import { type StyleBlocks, type StyleOverride, useStyles } from "../theme"
import { MarkedPart, type TextPressEvent } from "./MarkedPart"
import { findMentionedIds, type Mark, type MarkOptions, markText } from "./markText"

/** Shows a stored text: tokens become names, and links and hashtags can be pressed. */
export const ParsedText = memo(({ children, ...rest }: ParsedTextProps) => {
  const text = String(children ?? "")
  const ids = rest.disableUserMention ? [] : findMentionedIds(text)
  if (!ids.length) return <MarkedText {...rest} text={text} />
  // The key remounts the component if other users are mentioned, because it loads them only once.
  return <MentioningText key={ids.join()} {...rest} text={text} ids={ids} />
})

export type ParsedTextProps = Omit<TextProps, "children" | "style" | "onPress" | "onLongPress"> &
  MarkOptions & {
    children?: string | number | null
    style?: StyleOverride
    styleUrl?: StyleOverride
    stylePhone?: StyleOverride
    styleEmail?: StyleOverride
    styleHashTag?: StyleOverride
    /** For search matches and for names. */
    styleSearch?: StyleOverride
    /** Makes all parts of the text unpressable. */
    disableCallback?: boolean
    /**
     * Hides everything that can't be pressed from screen readers, which read it as part of the row's
     * name.
     */
    isNamed?: boolean
    /**
     * Called when a link, email address, phone number or hashtag is pressed. Mentions open the
     * profile.
     */
    onPress?: (event: TextPressEvent) => void
    /** Called after a long press on a pressable part. Links are shared instead. */
    onLongPress?: (press: GestureResponderEvent) => void
  }

type MarkedTextProps = Omit<ParsedTextProps, "children"> & { text: string }
type Users = readonly { id: string; name?: string | null }[]

const MentioningText = ({ ids, ...rest }: MarkedTextProps & { ids: string[] }) => {
  const { data: users } = useGetUsers({ ids }, false)
  return <MarkedText {...rest} users={users} />
}

const MarkedText = ({
  text,
  users,
  searchValue,
  activeMessage,
  disableHashTag,
  disableUserMention,
  disableUserPatient,
  disableCallback,
  isNamed = false,
  onPress,
  onLongPress,
  style,
  styleUrl,
  stylePhone,
  styleEmail,
  styleHashTag,
  styleSearch,
  ...rest
}: MarkedTextProps & { users?: Users }) => {
  const [styles] = useStyles([
    blocks,
    {
      text: style,
      link: styleUrl,
      line: styleUrl,
      phone: stylePhone,
      email: styleEmail,
      hashtag: styleHashTag,
      mention: styleSearch,
      patient: styleSearch,
      found: styleSearch,
    },
  ])
  const parts = useMemo(
    () =>
      markText(text, {
        searchValue,
        activeMessage,
        disableHashTag,
        disableUserMention,
        disableUserPatient,
      }),
    [text, searchValue, activeMessage, disableHashTag, disableUserMention, disableUserPatient],
  )
  const isPlain = !parts.some(isPressable)
  return (
    <Text {...rest} {...(isNamed && isPlain && HIDDEN)} style={styles.text}>
      {parts.map((part, index) =>
        typeof part === "string" ? (
          isNamed && !isPlain ? (
            // biome-ignore lint/suspicious/noArrayIndexKey: see below
            <Text {...HIDDEN} key={index}>
              {part}
            </Text>
          ) : (
            part
          )
        ) : (
          <MarkedPart
            // biome-ignore lint/suspicious/noArrayIndexKey: parts have no id, and their order is fixed
            key={index}
            mark={part}
            name={users?.find(({ id }) => id === part.id)?.name || part.name}
            isSilent={disableCallback}
            onPress={onPress}
            onLongPress={onLongPress}
            style={styles[part.kind]}
          />
        ),
      )}
    </Text>
  )
}

const isPressable = (part: string | Mark): boolean =>
  typeof part !== "string" && !["found", "line", "patient"].includes(part.kind)

const HIDDEN = { "aria-hidden": true }

const link = { color: "$primaryColor", textDecorationLine: "underline" } as const

const blocks = {
  text: { fontSize: "$middleFontSize" },
  mention: { color: "$primaryColor", backgroundColor: "$lightColor", fontWeight: "bold" },
  patient: { color: "$tertiaryColor", backgroundColor: "$lightColor" },
  hashtag: { color: "$primaryColor", backgroundColor: "$lightColor" },
  link,
  line: link,
  email: link,
  phone: link,
  found: { fontSize: "$middleFontSize", backgroundColor: "rgba(216, 27, 23, 0.3)" },
} satisfies StyleBlocks
