export { DonorListScreen } from "./DonorListScreen"
