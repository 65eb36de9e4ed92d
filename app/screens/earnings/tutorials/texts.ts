/*
 * Holds the headlines and descriptions of the five tutorials, one object for each. Every entry
 * pairs a translation key with an English default and is a function, which the tutorials call
 * while rendering. The number in a name is the page number in its key and ties a headline to its
 * description. The order on screen is set by the tutorials, not here.
 */
import { text } from "@/foundation"

/**
 * Four pages, from creating an appointment to the calendar. The keys begin with
 * `payments-onboarding`, unlike those of the other tutorials, which begin with `tutorials`.
 */
export const appointment = {
  headline1: text("payments-onboarding.page-1.headline", "Schedule an Appointment"),
  description1: text(
    "payments-onboarding.page-1.description",
    'In the 1-on-1 chat, click on the paperclip and select "Appointment"',
  ),
  headline2: text("payments-onboarding.page-2.headline", "Specify meeting details"),
  description2: text(
    "payments-onboarding.page-2.description",
    "Choose a meeting time, write the details and set the amount",
  ),
  headline3: text("payments-onboarding.page-3.headline", "Your appointment is scheduled"),
  description3: text(
    "payments-onboarding.page-3.description",
    "The customer can immediately make a payment using the meeting card in the 1-on-1 chat.",
  ),
  headline4: text("payments-onboarding.page-4.headline", "Calendar"),
  description4: text(
    "payments-onboarding.page-4.description",
    "Keep track of and manage your appointments",
  ),
}

/**
 * Three pages: choosing the kind of post, adding content with a price, and the earnings.
 */
export const paidPost = {
  headline1: text("tutorials.paidPost.page-1.headline", "Create Paid Posts"),
  description1: text(
    "tutorials.paidPost.page-1.description",
    "Click on the icon and choose Paid post to monetize content.",
  ),
  headline2: text("tutorials.paidPost.page-2.headline", "Add content, choose price"),
  description2: text(
    "tutorials.paidPost.page-2.description",
    "You can add photos, videos, or other files and set your own price.",
  ),
  headline3: text("tutorials.paidPost.page-3.headline", "Profit from your passions"),
  description3: text("tutorials.paidPost.page-3.description", "Earn from your biggest fans!"),
}

/**
 * The numbers go from 2 to 4, following the keys. `headline4` and `description4` therefore make up
 * the third page on screen, and the names don't give the number of pages.
 */
export const product = {
  headline1: text("tutorials.product.page-1.headline", "List products in under 10 seconds"),
  description1: text(
    "tutorials.product.page-1.description",
    "Put product name, description, pictures, quantity, and voila! Your product is listed in your channel or group.",
  ),
  headline2: text("tutorials.product.page-2.headline", "A different kind of marketplace"),
  description2: text(
    "tutorials.product.page-2.description",
    "List your merch, list your creations, list your treasures.",
  ),
  headline4: text("tutorials.product.page-4.headline", "Integrated shop experience"),
  description4: text(
    "tutorials.product.page-4.description",
    "Your shop is part of your Group or Channel in Pelno.",
  ),
}

/**
 * Five pages, the longest tutorial. The quoted words name things the reader has to find and tap,
 * so a change to those labels has to be repeated here.
 */
export const subscriptions = {
  headline1: text(
    "tutorials.subscriptions.page-1.headline",
    "How to build your community using Subscriptions",
  ),
  description1: text(
    "tutorials.subscriptions.page-1.description",
    'Go to the channel or group info page and tap on the "Monetize" button',
  ),
  headline2: text("tutorials.subscriptions.page-2.headline", "Subscription Management"),
  description2: text(
    "tutorials.subscriptions.page-2.description",
    'Turn on the "Subscriptions" toggle. To add a new plan, click on the plus sign',
  ),
  headline3: text("tutorials.subscriptions.page-3.headline", "Create a Subscription Plan"),
  description3: text(
    "tutorials.subscriptions.page-3.description",
    "Name the plan, indicate its cost and duration, and write a description. You can also set up a trial period and a discount for subscribers.",
  ),
  headline4: text("tutorials.subscriptions.page-4.headline", "Create a Post for Subscribers"),
  description4: text(
    "tutorials.subscriptions.page-4.description",
    'Click on the icon and choose "Post for Subscribers" to monetize content.',
  ),
  headline5: text("tutorials.subscriptions.page-5.headline", "Profit from your content"),
  description5: text("tutorials.subscriptions.page-5.description", "Earn from your subscribers!"),
}

/**
 * `description1` has the same English wording as `tipsDonationsDescription` of the earnings tab
 * but its own key, so a change to one doesn't reach the other. A test of the earnings tab finds
 * this tutorial by the English text of `headline2`.
 */
export const tips = {
  headline1: text("tutorials.tipsDonations.page-1.headline", "Tips"),
  description1: text(
    "tutorials.tipsDonations.page-1.description",
    "“Likes” are great, but Tips are better. Have your community show you some love with Tips integrated into every group and channel.",
  ),
  headline2: text("tutorials.tipsDonations.page-2.headline", "Tipping is easy"),
  description2: text(
    "tutorials.tipsDonations.page-2.description",
    "Tip with Apple Pay, Google Pay, or Credit Card",
  ),
  headline3: text("tutorials.tipsDonations.page-3.headline", "Who is this?"),
  description3: text(
    "tutorials.tipsDonations.page-3.description",
    "Tap to see all of your biggest fans in one place.",
  ),
}
