/*
 * Hands three pages, each a drawing with the id of its title, to SignInPager, which does the rest.
 */
import { Community, Followers, Uniqueness } from "./drawings"
import { SignInPager, type TutorialPage, type TutorialProps } from "./SignInPager"

/** The tutorial for users from the campaign "Welcome". */
export const Welcome1 = ({ onClose }: TutorialProps) => (
  <SignInPager data={pages} onClose={onClose} />
)

/**
 * The pages appear in this order, and the last one carries the sign-up button.
 */
const pages: readonly TutorialPage[] = [
  { Svg: Community, titleIdMessage: "auth-greeting.tutorials.welcome1.page-1.headline" },
  { Svg: Followers, titleIdMessage: "auth-greeting.tutorials.welcome1.page-2.headline" },
  { Svg: Uniqueness, titleIdMessage: "auth-greeting.tutorials.welcome1.page-3.headline" },
]
