export { Avatar, type AvatarProps } from "./Avatar"
export { usePicture } from "./usePicture"
