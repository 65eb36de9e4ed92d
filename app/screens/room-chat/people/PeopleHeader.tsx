import { Header, type StyleBlocks, Text, useStyles } from "@/ui"

/** The title of a list of people, and the way back to the message that they have to do with. */
export const PeopleHeader = ({ title, name }: PeopleHeaderProps) => {
  const [styles] = useStyles([blocks])
  return (
    <Header
      backType="CROSS"
      testID={`${name}_header`}
      centerComponent={
        <Text testID={`${name}_text`} numberOfLines={1} role="heading" style={styles.title}>
          {title}
        </Text>
      }
    />
  )
}

type PeopleHeaderProps = { title: string /** What its identifiers begin with. */; name: string }

const blocks = {
  title: { color: "$toolbarColor", fontSize: "$largeFontSize", fontWeight: "bold" },
} satisfies StyleBlocks
