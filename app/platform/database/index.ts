export { boolean, date, double, integer, link, links, text, textList } from "./properties"
export { recordClass } from "./recordClass"
export type * from "./types"
