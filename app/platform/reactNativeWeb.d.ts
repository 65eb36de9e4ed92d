import "react-native"

declare module "react-native" {
  interface ViewProps {
    /**
     * Nothing inside can be pressed, focused or read by a screen reader. An attribute of the browser
     * that react-native-web passes on, but the types of React Native lack.
     */
    inert?: boolean
  }
}
