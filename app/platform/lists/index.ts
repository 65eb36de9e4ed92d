export { ReusedRow } from "./ReusedRow"
export { RowList, type RowListProps } from "./RowList"
