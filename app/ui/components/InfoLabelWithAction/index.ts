export { InfoLabelWithAction, type InfoLabelWithActionProps } from "./InfoLabelWithAction"
