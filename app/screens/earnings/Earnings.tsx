import type { User } from "@/data/protocol"
import { failureMessage } from "@/foundation"
import { ListStatus, Loader, RefreshableScrollView, type StyleBlocks } from "@/ui"
import { TotalEarnings } from "./TotalEarnings"
import { TransactionsHistory } from "./TransactionsHistory"
import { useTotals } from "./useTotals"

/** The tab of the home screen that shows what the user has earned. */
export const Earnings = ({ viewer, focused }: EarningsProps) => {
  const { totals, isLoading, failure, refresh } = useTotals(viewer?.type, focused)
  if (failure) {
    // Zeros would look as if the money was gone.
    return (
      <RefreshableScrollView onRefresh={refresh}>
        <ListStatus error={failureMessage(failure)} onReload={refresh} />
      </RefreshableScrollView>
    )
  }
  return (
    <RefreshableScrollView onRefresh={refresh} contentContainerStyle={blocks.content}>
      <TotalEarnings
        loading={isLoading}
        totalEarned={totals?.totalEarned}
        availableAmount={totals?.currentAccountBalance}
      />
      {isLoading && !totals ? <Loader /> : <TransactionsHistory viewer={viewer} totals={totals} />}
    </RefreshableScrollView>
  )
}

type EarningsProps = {
  viewer?: User
  /** Whether the tab is selected. */
  focused: boolean
}

const blocks = {
  content: { flexGrow: 1, gap: 16, padding: 16 },
} satisfies StyleBlocks
