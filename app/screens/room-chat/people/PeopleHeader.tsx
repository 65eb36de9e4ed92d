/*
 * Shows a header with a cross and a title on a single line. The prefix keeps the test ids of
 * different screens apart: "views" gives "views_header" and "views_text".
 */
import { Header, type StyleBlocks, Text, useStyles } from "@/ui"

export const PeopleHeader = ({ title, testIdPrefix }: PeopleHeaderProps) => {
  const [styles] = useStyles([blocks])
  return (
    <Header
      backType="CROSS"
      testID={`${testIdPrefix}_header`}
      centerComponent={
        <Text testID={`${testIdPrefix}_text`} numberOfLines={1} role="heading" style={styles.title}>
          {title}
        </Text>
      }
    />
  )
}

type PeopleHeaderProps = { title: string; testIdPrefix: string }

const blocks = {
  title: { color: "$toolbarColor", fontSize: "$largeFontSize", fontWeight: "bold" },
} satisfies StyleBlocks
