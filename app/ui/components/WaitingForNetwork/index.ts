export { WaitingForNetwork } from "./WaitingForNetwork"
