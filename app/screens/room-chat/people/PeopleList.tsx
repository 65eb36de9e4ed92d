/*
 * Renders a list of people by id and leaves the content of each row to the caller. The ids serve
 * as keys, so they must be unique.
 */
import { LegendList } from "@legendapp/list/react-native"
import { SCALE } from "@/foundation"

export const PeopleList = ({ ids, renderRow }: PeopleListProps) => (
  <LegendList
    data-testid="reactions_list"
    data={ids}
    keyExtractor={(id) => id}
    renderItem={({ item }) => renderRow(item)}
    estimatedItemSize={ROW_HEIGHT}
    style={FILLING}
  />
)

type PeopleListProps = {
  ids: readonly string[]
  renderRow: (id: string) => React.ReactNode
}

const ROW_HEIGHT = 56 * SCALE
const FILLING = { flex: 1 }
