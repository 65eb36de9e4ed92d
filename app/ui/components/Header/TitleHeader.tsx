import { type StyleBlocks, useStyles } from "../../theme"
import { Text } from "../Text"
import { Header, type HeaderProps } from "./Header"
import { fontSizeInBar } from "./sizeInBar"

/** The top of most screens: the way back, and the title in the middle. */
export const TitleHeader = ({ title, titleTestID, ...rest }: TitleHeaderProps) => {
  const [styles] = useStyles([blocks])
  return (
    <Header
      backType="ARROW"
      {...rest}
      placement="center"
      centerContainerStyle={blocks.center}
      centerComponent={
        <Text numberOfLines={3} role="heading" testID={titleTestID} style={styles.title}>
          {title}
        </Text>
      }
    />
  )
}

export type TitleHeaderProps = Omit<
  HeaderProps,
  "placement" | "centerComponent" | "centerContainerStyle"
> & {
  title: string
  titleTestID?: string
}

const blocks = {
  // The arrow beside it has enough space around itself.
  center: { paddingHorizontal: 0 },
  title: {
    color: "$toolbarColor",
    // Limits the growth with the text size, so that a long word fits in the bar.
    fontSize: fontSizeInBar(18),
    fontWeight: "bold",
    textAlign: "center",
    hyphens: "auto",
  },
} satisfies StyleBlocks
