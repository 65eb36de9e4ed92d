import { ParsedText, type Style, type StyleBlocks, Text, useStyles } from "@/ui"
import { splitTokens } from "./textTokens"

/**
 * The formatted text of a field. The field's own, invisible text lies above it, so both must take
 * the same space: formatted parts can't be wider or have another text direction.
 */
export const FieldText = ({ value, show, style }: FieldTextProps) => {
  const [styles] = useStyles([blocks, { name: style }])
  return splitTokens(value).map(({ text, isToken }, index) =>
    isToken ? (
      // biome-ignore lint/suspicious/noArrayIndexKey: pieces have no id, and their order is fixed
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
  /** Returns the displayed text of a token. */
  show: (token: string) => string
  /** The font size and line height of the field. */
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
