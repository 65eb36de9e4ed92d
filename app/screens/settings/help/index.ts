export { HelpAndInformation } from "./HelpAndInformation"
