export { Card } from "./Card"
export { getCardIcon } from "./cardIcons"
