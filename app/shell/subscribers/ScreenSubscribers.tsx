import { GuestModal } from "../guest"
import { AuthSubscribe } from "./AuthSubscribe"
import { EventSubscribe } from "./EventSubscribe"
import { LinkSubscribe } from "./LinkSubscribe"

/** The subscribers that open screens. They end if the screens crash. */
export const ScreenSubscribers = () => (
  <>
    <GuestModal />
    <AuthSubscribe />
    <EventSubscribe />
    <LinkSubscribe />
  </>
)
