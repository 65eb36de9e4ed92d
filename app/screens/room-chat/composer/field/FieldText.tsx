import { Fragment, memo } from "react"
import { ParsedText, type StyleBlocks, Text, useStyles } from "@/ui"
import { showStored } from "./shownText"

/**
 * The text of the field as messages show it, letter by letter where the field has its own: no part
 * may be wider than plain text, or run another way than it.
 */
export const FieldText = ({ value }: { value: string }) =>
  value.split("\n").map((line, index) => (
    // Only the line that is written in is drawn again.
    // biome-ignore lint/suspicious/noArrayIndexKey: lines have no other name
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
