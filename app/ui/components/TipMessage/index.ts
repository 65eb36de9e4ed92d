export { TipMessage, type TipMessageProps, TypeTipMessage } from "./TipMessage"
