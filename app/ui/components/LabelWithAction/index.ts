export { LabelWithAction, type LabelWithActionProps } from "./LabelWithAction"
