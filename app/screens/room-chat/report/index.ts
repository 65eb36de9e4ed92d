export { ReportScreen } from "./ReportScreen"
