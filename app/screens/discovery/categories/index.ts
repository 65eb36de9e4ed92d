export { DiscoveryCategoriesScreen } from "./DiscoveryCategoriesScreen"
