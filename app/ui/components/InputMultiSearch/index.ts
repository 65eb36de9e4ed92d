export { InputMultiSearch, type InputMultiSearchProps } from "./InputMultiSearch"
export { InputMultiSearchItem, type InputMultiSearchItemProps } from "./InputMultiSearchItem"
