export { Localization } from "./Localization"
