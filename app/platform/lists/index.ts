export { ReusedRow } from "./ReusedRow"
export { RowList, type RowListProps } from "./RowList"
export { SteadyList } from "./SteadyList"
