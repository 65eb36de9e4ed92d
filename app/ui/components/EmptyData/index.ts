export { EmptyData, type EmptyDataProps } from "./EmptyData"
