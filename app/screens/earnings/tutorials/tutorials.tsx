/*
 * Builds five tutorials, each a list of pages handed to `BaseTutorial` with a title, a description
 * and a picture. The drawings are imported with `?raw`, which yields the SVG source as a string.
 * `drawPicture` needs that source, because it strips the outer `svg` tags and puts the shapes into
 * a picture of its own; an address of the file would give it nothing to draw. Its first argument
 * becomes the large drawing and its second the small one, so swapping them changes the picture.
 * Titles and pictures are made on each render, with the locale and theme colour read at that time.
 */
import calendarCheck from "@phosphor-icons/core/duotone/calendar-check-duotone.svg?raw"
import calendarDots from "@phosphor-icons/core/duotone/calendar-dots-duotone.svg?raw"
import calendarPlus from "@phosphor-icons/core/duotone/calendar-plus-duotone.svg?raw"
import camera from "@phosphor-icons/core/duotone/camera-duotone.svg?raw"
import chats from "@phosphor-icons/core/duotone/chats-duotone.svg?raw"
import check from "@phosphor-icons/core/duotone/check-duotone.svg?raw"
import clock from "@phosphor-icons/core/duotone/clock-duotone.svg?raw"
import creditCard from "@phosphor-icons/core/duotone/credit-card-duotone.svg?raw"
import crown from "@phosphor-icons/core/duotone/crown-duotone.svg?raw"
import coin from "@phosphor-icons/core/duotone/currency-circle-dollar-duotone.svg?raw"
import currencyDollar from "@phosphor-icons/core/duotone/currency-dollar-duotone.svg?raw"
import eye from "@phosphor-icons/core/duotone/eye-duotone.svg?raw"
import handCoins from "@phosphor-icons/core/duotone/hand-coins-duotone.svg?raw"
import heart from "@phosphor-icons/core/duotone/heart-duotone.svg?raw"
import images from "@phosphor-icons/core/duotone/images-duotone.svg?raw"
import listChecks from "@phosphor-icons/core/duotone/list-checks-duotone.svg?raw"
import notepad from "@phosphor-icons/core/duotone/notepad-duotone.svg?raw"
import parcel from "@phosphor-icons/core/duotone/package-duotone.svg?raw"
import paperclip from "@phosphor-icons/core/duotone/paperclip-duotone.svg?raw"
import piggyBank from "@phosphor-icons/core/duotone/piggy-bank-duotone.svg?raw"
import plus from "@phosphor-icons/core/duotone/plus-duotone.svg?raw"
import shoppingBag from "@phosphor-icons/core/duotone/shopping-bag-duotone.svg?raw"
import sparkle from "@phosphor-icons/core/duotone/sparkle-duotone.svg?raw"
import storefront from "@phosphor-icons/core/duotone/storefront-duotone.svg?raw"
import tag from "@phosphor-icons/core/duotone/tag-duotone.svg?raw"
import toggleRight from "@phosphor-icons/core/duotone/toggle-right-duotone.svg?raw"
import trophy from "@phosphor-icons/core/duotone/trophy-duotone.svg?raw"
import usersThree from "@phosphor-icons/core/duotone/users-three-duotone.svg?raw"
import { BaseTutorial } from "@/ui"
import { drawPicture } from "./drawPicture"
import { appointment, paidPost, product, subscriptions, tips } from "./texts"

/**
 * The tutorials keep no state of their own and pass `onClose` to `BaseTutorial` unchanged. Whoever
 * renders one decides whether it is open, and has to stop rendering it when `onClose` is called.
 * To add a page, add its two texts to the matching object in `texts` and an entry at the right
 * place in `data`, since the pages follow the order of that array and not the numbers in the
 * names. In `ProductTutorial`, for example, the entry with `headline4` comes third, right after
 * the one with `headline2`.
 */
export type TutorialProps = { onClose: () => void }

/** How to be paid for an appointment. */
export const AppointmentTutorial = ({ onClose }: TutorialProps) => (
  <BaseTutorial
    data={[
      {
        title: appointment.headline1(),
        description: appointment.description1(),
        image: drawPicture(paperclip, calendarPlus),
      },
      {
        title: appointment.headline2(),
        description: appointment.description2(),
        image: drawPicture(clock, currencyDollar),
      },
      {
        title: appointment.headline3(),
        description: appointment.description3(),
        image: drawPicture(calendarCheck, creditCard),
      },
      {
        title: appointment.headline4(),
        description: appointment.description4(),
        image: drawPicture(calendarDots, listChecks),
      },
    ]}
    onClose={onClose}
  />
)

/** How to sell posts. */
export const PaidPostTutorial = ({ onClose }: TutorialProps) => (
  <BaseTutorial
    data={[
      {
        title: paidPost.headline1(),
        description: paidPost.description1(),
        image: drawPicture(coin, plus),
      },
      {
        title: paidPost.headline2(),
        description: paidPost.description2(),
        image: drawPicture(images, tag),
      },
      {
        title: paidPost.headline3(),
        description: paidPost.description3(),
        image: drawPicture(handCoins, heart),
      },
    ]}
    onClose={onClose}
  />
)

/** How to sell products. */
export const ProductTutorial = ({ onClose }: TutorialProps) => (
  <BaseTutorial
    data={[
      {
        title: product.headline1(),
        description: product.description1(),
        image: drawPicture(parcel, camera),
      },
      {
        title: product.headline2(),
        description: product.description2(),
        image: drawPicture(storefront, sparkle),
      },
      {
        title: product.headline4(),
        description: product.description4(),
        image: drawPicture(shoppingBag, chats),
      },
    ]}
    onClose={onClose}
  />
)

/** How to offer subscriptions. */
export const SubscriptionsTutorial = ({ onClose }: TutorialProps) => (
  <BaseTutorial
    data={[
      {
        title: subscriptions.headline1(),
        description: subscriptions.description1(),
        image: drawPicture(usersThree, handCoins),
      },
      {
        title: subscriptions.headline2(),
        description: subscriptions.description2(),
        image: drawPicture(toggleRight, plus),
      },
      {
        title: subscriptions.headline3(),
        description: subscriptions.description3(),
        image: drawPicture(notepad, calendarDots),
      },
      {
        title: subscriptions.headline4(),
        description: subscriptions.description4(),
        image: drawPicture(coin, crown),
      },
      {
        title: subscriptions.headline5(),
        description: subscriptions.description5(),
        image: drawPicture(piggyBank, usersThree),
      },
    ]}
    onClose={onClose}
  />
)

/** How to receive tips. */
export const TipsTutorial = ({ onClose }: TutorialProps) => (
  <BaseTutorial
    data={[
      {
        title: tips.headline1(),
        description: tips.description1(),
        image: drawPicture(heart, currencyDollar),
      },
      {
        title: tips.headline2(),
        description: tips.description2(),
        image: drawPicture(creditCard, check),
      },
      {
        title: tips.headline3(),
        description: tips.description3(),
        image: drawPicture(trophy, eye),
      },
    ]}
    onClose={onClose}
  />
)
