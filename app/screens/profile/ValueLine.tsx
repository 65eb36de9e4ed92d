import { InfoLabelWithHeadline, type InfoLabelWithHeadlineProps, type StyleBlocks } from "@/ui"

/** A line of the profile. Without `onPress`, it can only be read. */
export const ValueLine = ({ isMissing = false, ...rest }: ValueLineProps) => (
  <InfoLabelWithHeadline
    {...rest}
    containerStyle={blocks.container}
    textStyle={isMissing && blocks.missing}
  />
)

type ValueLineProps = Pick<
  InfoLabelWithHeadlineProps,
  "headlineText" | "hint" | "text" | "onPress" | "onLongPress" | "labelTestName"
> & {
  /** The text is only a placeholder. */
  isMissing?: boolean
}

const blocks = {
  container: { marginBottom: 0, paddingVertical: 10, paddingHorizontal: 16 },
  missing: { color: "$neutralColor" },
} satisfies StyleBlocks
