import { GuestModal } from "../guest"
import { AuthSubscribe } from "./AuthSubscribe"
import { EventSubscribe } from "./EventSubscribe"
import { LinkSubscribe } from "./LinkSubscribe"

/** The subscribers that open screens. They begin anew with the screens after a maintenance. */
export const ScreenSubscribers = () => (
  <>
    <GuestModal />
    <AuthSubscribe />
    <EventSubscribe />
    <LinkSubscribe />
  </>
)
