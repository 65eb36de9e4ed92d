export { NoResults } from "./NoResults"
