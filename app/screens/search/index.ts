export { SearchScreen } from "./SearchScreen"
