export { Header, HeaderBackType, type HeaderProps, headerBackType } from "./Header"
