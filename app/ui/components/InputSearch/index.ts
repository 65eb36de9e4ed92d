export { InputSearch, type InputSearchProps } from "./InputSearch"
