import type { User } from "@/data/protocol"
import { failureMessage } from "@/foundation"
import { ListStatus, Loader, RefreshableScrollView, type StyleBlocks } from "@/ui"
import { TotalEarnings } from "./TotalEarnings"
import { TransactionsHistory } from "./TransactionsHistory"
import { useTotals } from "./useTotals"

/** The tab of the home screen that shows what the user has earned. */
export const Earnings = ({ viewer, focused }: EarningsProps) => {
  const { totals, isLoading, failure, refresh } = useTotals(viewer?.type, focused)
  // After a failure, zeros would look as if the money was gone.
  const shown = failure ? undefined : (totals ?? NOTHING)
  return (
    <RefreshableScrollView onRefresh={refresh} contentContainerStyle={blocks.content}>
      <TotalEarnings
        loading={isLoading}
        totalEarned={totals?.totalEarned}
        availableAmount={totals?.currentAccountBalance}
        obstacle={
          failure ? (
            <ListStatus hasRows error={failureMessage(failure)} onReload={refresh} />
          ) : undefined
        }
      />
      {isLoading && !totals ? <Loader /> : <TransactionsHistory viewer={viewer} totals={shown} />}
    </RefreshableScrollView>
  )
}

type EarningsProps = {
  viewer?: User
  /** Whether the tab is selected. */
  focused: boolean
}

const NOTHING = {}

const blocks = {
  content: { flexGrow: 1, gap: 16, padding: 16 },
} satisfies StyleBlocks
