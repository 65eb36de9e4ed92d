export { type ErrorProps, ErrorView as Error } from "./Error"
