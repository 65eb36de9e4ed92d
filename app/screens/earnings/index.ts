export { Earnings } from "./Earnings"
