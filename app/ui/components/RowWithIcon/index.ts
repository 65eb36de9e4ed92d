export { RowWithIcon, type RowWithIconProps } from "./RowWithIcon"
