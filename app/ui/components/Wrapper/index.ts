export { Wrapper, type WrapperProps } from "./Wrapper"
