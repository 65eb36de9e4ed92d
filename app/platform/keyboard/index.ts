export { useCoveredHeight } from "./useCoveredHeight"
