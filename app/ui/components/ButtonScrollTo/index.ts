export { ButtonScrollTo, type ButtonScrollToProps } from "./ButtonScrollTo"
