import { type StyleBlocks, Text, useStyles } from "@/ui"

/** A paragraph that ends with a link. */
export const TextWithLink = ({ text, link, onPress }: TextWithLinkProps) => {
  const [styles] = useStyles([blocks])
  return (
    <Text style={styles.text}>
      {`${text} `}
      <Text role="link" onPress={onPress} style={styles.link}>
        {link}
      </Text>
    </Text>
  )
}

type TextWithLinkProps = { text: string; link: string; onPress: () => void }

const blocks = {
  text: { color: "$neutralColor", fontSize: "$smallUpFontSize", lineHeight: 20 },
  // Enlarges the touch area without changing the layout.
  link: { paddingVertical: 12, color: "$primaryColor" },
} satisfies StyleBlocks
