/*
 * Renders people by id in a list that fills its parent, with an optional element for an empty
 * list. The caller draws the rows, and the ids must be unique as they serve as keys.
 */
import { SCALE } from "@/foundation"
import { SteadyList } from "@/platform/lists"

export const PeopleList = ({ ids, renderRow, empty }: PeopleListProps) => (
  <SteadyList
    data-testid="reactions_list"
    data={ids}
    keyExtractor={(id) => id}
    renderItem={({ item }) => renderRow(item)}
    estimatedItemSize={ROW_HEIGHT}
    ListEmptyComponent={empty}
    style={FILLING}
  />
)

type PeopleListProps = {
  ids: readonly string[]
  renderRow: (id: string) => React.ReactNode
  /** Shown if there is nobody. */
  empty?: React.ReactElement
}

const ROW_HEIGHT = 56 * SCALE
const FILLING = { flex: 1 }
