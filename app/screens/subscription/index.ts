export { SubscriptionOptionsScreen } from "./SubscriptionOptionsScreen"
