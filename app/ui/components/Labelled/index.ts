export { Labelled } from "./Labelled"
