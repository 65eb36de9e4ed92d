import { ParsedText, type Style, type StyleBlocks, Text, useStyles } from "@/ui"
import { splitTokens } from "./textTokens"

/**
 * The text of a field as messages show it. The field's own letters lie above these: no part may be
 * wider than plain text, or run another way than it.
 */
export const FieldText = ({ value, show, style }: FieldTextProps) => {
  const [styles] = useStyles([blocks, { name: style }])
  return splitTokens(value).map(({ text, isToken }, index) =>
    isToken ? (
      // biome-ignore lint/suspicious/noArrayIndexKey: the pieces of a text keep their places
      <Text key={index} style={styles.name}>
        {show(text)}
      </Text>
    ) : (
      // biome-ignore lint/suspicious/noArrayIndexKey: as above
      <ParsedText key={index} {...looks} disableCallback style={style}>
        {text}
      </ParsedText>
    ),
  )
}

type FieldTextProps = {
  value: string
  /** Gives a token as the field shows it. */
  show: (token: string) => string
  /** Size and height of the field's letters. */
  style: Style
}

const plain = { fontWeight: "normal", unicodeBidi: "normal" } as const

const looks = {
  styleUrl: plain,
  styleEmail: plain,
  stylePhone: plain,
  styleHashTag: plain,
} as const

const blocks = {
  name: { color: "$primaryColor", backgroundColor: "$lightColor" },
} satisfies StyleBlocks
