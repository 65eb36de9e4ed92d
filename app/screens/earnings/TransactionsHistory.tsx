/*
 * Lists the categories of earnings, then the referrals, and opens at most one tutorial over them.
 * A section reports a press with the `page` of its category; the state keeps that value, the next
 * render finds the matching component, and closing the tutorial clears it.
 */
import { useState } from "react"
import type { User } from "@/data/protocol"
import { RenderedSeparator, type StyleBlocks, Text, useStyles } from "@/ui"
import { CategorySection } from "./CategorySection"
import { describeCategories } from "./describeCategories"
import { Referrals } from "./Referrals"
import { texts } from "./texts"
import type { Totals } from "./useTotals"

/** What the user has earned in each way, with tutorials, and by inviting other creators. */
export const TransactionsHistory = ({ viewer, totals }: TransactionsHistoryProps) => {
  const [styles] = useStyles([blocks])
  // Holds the page and not the component, because a React state setter would call a function
  // passed to it instead of storing it.
  const [shownTutorial, showTutorial] = useState<string>()
  const categories = describeCategories(totals)
  const Tutorial = categories.find(({ page }) => page === shownTutorial)?.Tutorial
  return (
    <>
      <Text role="heading" style={styles.heading}>
        {texts.lifetimeEarned()}
      </Text>
      {categories.map((category) => (
        <CategorySection
          key={category.page}
          category={category}
          showTutorial={() => showTutorial(category.page)}
        />
      ))}
      <RenderedSeparator />
      <Referrals viewer={viewer} total={totals && (totals.referralsAmount ?? 0)} />
      {Tutorial && <Tutorial onClose={() => showTutorial(undefined)} />}
    </>
  )
}

/**
 * An empty object and a missing one differ: `{}` shows the referrals as 0, while undefined hides
 * the amount.
 */
type TransactionsHistoryProps = {
  viewer?: User
  /** Without them, no amounts are shown. */
  totals?: Totals
}

const blocks = {
  heading: {
    color: "$neutralColor",
    fontSize: "$smallUpFontSize",
    fontWeight: "bold",
    textTransform: "uppercase",
  },
} satisfies StyleBlocks
