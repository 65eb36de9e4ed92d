import { Text } from "react-native"
export const LoadingScreen = () => <Text>Mivora</Text>
