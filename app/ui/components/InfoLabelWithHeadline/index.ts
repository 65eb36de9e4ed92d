export { InfoLabelWithHeadline, type InfoLabelWithHeadlineProps } from "./InfoLabelWithHeadline"
