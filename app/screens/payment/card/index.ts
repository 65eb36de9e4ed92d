export { Card } from "./Card"
