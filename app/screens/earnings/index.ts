export { Earnings, type EarningsProps } from "./Earnings"
