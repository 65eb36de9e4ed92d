import { Fragment, memo } from "react"
import { ParsedText, type StyleBlocks, Text, useStyles } from "@/ui"
import { showStored } from "./shownText"

/**
 * Shows the text with the colours of mentions, links and hashtags. It lies exactly over the
 * invisible text of the field, so the styles must not change the width or the direction of any
 * letter.
 */
export const FieldText = ({ value }: { value: string }) =>
  value.split("\n").map((line, index) => (
    // `Line` is memoised, so that typing only renders the current line again.
    // biome-ignore lint/suspicious/noArrayIndexKey: lines have no id
    <Fragment key={index}>
      {index > 0 && "\n"}
      <Line stored={line} />
    </Fragment>
  ))

const Line = memo(({ stored }: { stored: string }) => {
  const [styles] = useStyles([blocks])
  const { text, mentions } = showStored(stored)
  const looks = {
    style: blocks.plain,
    styleUrl: blocks.part,
    styleEmail: blocks.part,
    stylePhone: blocks.part,
    styleHashTag: blocks.part,
  }
  const draw = (start: number, end?: number) =>
    text.slice(start, end) && (
      <ParsedText {...looks} disableCallback disableUserMention disableUserPatient>
        {text.slice(start, end)}
      </ParsedText>
    )
  return (
    <>
      {mentions.map(({ start, end }, index) => (
        <Fragment key={start}>
          {draw(mentions[index - 1]?.end ?? 0, start)}
          <Text style={styles.mention}>{text.slice(start, end)}</Text>
        </Fragment>
      ))}
      {draw(mentions.at(-1)?.end ?? 0)}
    </>
  )
})

const plain = { fontSize: "$bigFontSize", lineHeight: 22 } as const

const blocks = {
  plain,
  part: { fontWeight: "normal", unicodeBidi: "normal" },
  mention: { ...plain, color: "$primaryColor", backgroundColor: "$lightColor" },
} satisfies StyleBlocks
