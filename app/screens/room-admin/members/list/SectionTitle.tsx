/*
 * Draws the heading of a titled group of members with the group's size in it. The section name is
 * the key to both the wording in `texts` and the test ID, so the two lookups have to know the same
 * names.
 */
import { View } from "react-native"
import { RenderedSeparator, type StyleBlocks, Text, useStyles } from "@/ui"
import { texts } from "../texts"
import type { TitledSection } from "./listMembers"

/** The title of a section of members, below a line that separates it from the previous one. */
export const SectionTitle = ({ title, count, isFirst }: SectionTitleProps) => {
  const [styles] = useStyles([blocks])
  return (
    <View>
      {!isFirst && <RenderedSeparator />}
      <Text role="heading" testID={TEST_IDS[title]} style={styles.title}>
        {texts[title]({ count })}
      </Text>
    </View>
  )
}

type SectionTitleProps = { title: TitledSection; count: number; isFirst: boolean }

/**
 * Being a full record, this fails to compile when `TitledSection` gains a name that has no test ID
 * here.
 */
const TEST_IDS: Record<TitledSection, string> = {
  subscribers: "subscriber_members_message",
  followers: "followers_members_message",
  banned: "banned_members_message",
}

const blocks = {
  title: {
    paddingTop: 16,
    paddingBottom: 8,
    paddingHorizontal: 16,
    color: "$neutralColor",
    fontSize: "$smallFontSize",
    textTransform: "uppercase",
  },
} satisfies StyleBlocks
